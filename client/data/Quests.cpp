#include "client/data/Quests.h"

#include "client/data/Tables.h"

namespace game {

// TO BUILD: every function below only says that it is missing.

void GameDataTable::Initialize_QuestDataTable() { throw NotImplementedError("GameDataTable::Initialize_QuestDataTable"); }
void GameDataTable::Initialize_AttendanceInfo() { throw NotImplementedError("GameDataTable::Initialize_AttendanceInfo"); }
void GameDataTable::Initialize_AttendancePackageDataTable() { throw NotImplementedError("GameDataTable::Initialize_AttendancePackageDataTable"); }
void GameDataTable::Initialize_MaxLevelRewardDataTable() { throw NotImplementedError("GameDataTable::Initialize_MaxLevelRewardDataTable"); }
void GameDataTable::Initialize_MileageDatataTable() { throw NotImplementedError("GameDataTable::Initialize_MileageDatataTable"); }
void GameDataTable::Initialize_KaKaoInvitableRewardTable() { throw NotImplementedError("GameDataTable::Initialize_KaKaoInvitableRewardTable"); }
void GameDataTable::Initialize_WorldBossRewardTable() { throw NotImplementedError("GameDataTable::Initialize_WorldBossRewardTable"); }
Row<CAttendanceInfoProto> GameDataTable::GetAttendanceProto(int book_id, int progression) const { throw NotImplementedError("GameDataTable::GetAttendanceProto"); }
Rows<CAttendanceInfoProto> GameDataTable::GetAttendanceProtos(int book_id) const { throw NotImplementedError("GameDataTable::GetAttendanceProtos"); }
Rows<CAttendancePackageData> GameDataTable::GetAttendancePackageDatas(PRODUCT_TYPE productType) const { throw NotImplementedError("GameDataTable::GetAttendancePackageDatas"); }
Rows<CQuestData> GameDataTable::GetQuestDatas() const { throw NotImplementedError("GameDataTable::GetQuestDatas"); }
Row<CQuestData> GameDataTable::GetQuestData(int id) const { throw NotImplementedError("GameDataTable::GetQuestData"); }
std::vector<int> GameDataTable::Convert_ids(const std::string& ids) { throw NotImplementedError("GameDataTable::Convert_ids"); }
int GameDataTable::GetMaxLevelReward(int star) const { throw NotImplementedError("GameDataTable::GetMaxLevelReward"); }
int GameDataTable::GetMaxLevelTotalReward(const std::vector<Shared<CharacterInformation>>& charInfo) const { throw NotImplementedError("GameDataTable::GetMaxLevelTotalReward"); }
Rows<MileageData> GameDataTable::GetMileageDataReward(REWARD_GRADE grade) const { throw NotImplementedError("GameDataTable::GetMileageDataReward"); }
int GameDataTable::GetMileageGradeCost(REWARD_GRADE grade) const { throw NotImplementedError("GameDataTable::GetMileageGradeCost"); }
Rows<CWorldBossReward> GameDataTable::GetWorldBossRewardArr() const { throw NotImplementedError("GameDataTable::GetWorldBossRewardArr"); }

std::string CQuestData::CATE_POSTFIX() const { throw NotImplementedError("CQuestData::CATE_POSTFIX"); }
std::string CQuestData::NameDesc() const { throw NotImplementedError("CQuestData::NameDesc"); }
std::string CQuestData::ContentDesc() const { throw NotImplementedError("CQuestData::ContentDesc"); }
std::string CQuestData::SummaryDesc() const { throw NotImplementedError("CQuestData::SummaryDesc"); }

} // namespace game
