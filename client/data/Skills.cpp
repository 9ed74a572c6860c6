#include "client/data/Skills.h"

#include "client/data/Tables.h"

namespace game {

// TO BUILD: every function below only says that it is missing.

void GameDataTable::Initialize_SkillData() { throw NotImplementedError("GameDataTable::Initialize_SkillData"); }
void GameDataTable::Initialize_HeroSkillSlotTable() { throw NotImplementedError("GameDataTable::Initialize_HeroSkillSlotTable"); }
Row<CSkillContainer> GameDataTable::GetSkills(int no) const { throw NotImplementedError("GameDataTable::GetSkills"); }
Row<CSkillDesc> GameDataTable::GetLeaderSkill(int no) const { throw NotImplementedError("GameDataTable::GetLeaderSkill"); }
Row<CSkillDesc> GameDataTable::GetPassiveSkill(int no) const { throw NotImplementedError("GameDataTable::GetPassiveSkill"); }
Rows<CSkillDesc> GameDataTable::GetActiveSkill(int no) const { throw NotImplementedError("GameDataTable::GetActiveSkill"); }
bool GameDataTable::GetSkillLevelData(CHeroSkillLevelData& data, int Vnum, int Slot, int Level) const { throw NotImplementedError("GameDataTable::GetSkillLevelData"); }
int GameDataTable::GetSkillLevelMax(int Vnum, int Slot) const { throw NotImplementedError("GameDataTable::GetSkillLevelMax"); }
Row<SSkillLevelInfo> GameDataTable::GetSkillSlotInfo(int vnum) const { throw NotImplementedError("GameDataTable::GetSkillSlotInfo"); }

std::string CSkillDesc::GetSkillName() const { throw NotImplementedError("CSkillDesc::GetSkillName"); }
bool CSkillDesc::IsTranscendence() const { throw NotImplementedError("CSkillDesc::IsTranscendence"); }
std::optional<std::string> CSkillDesc::GetSkillCoolTime(int skillLevel) const { throw NotImplementedError("CSkillDesc::GetSkillCoolTime"); }
std::string CSkillDesc::GetSkillDesc(int skillLevel, bool displayCooltime) const { throw NotImplementedError("CSkillDesc::GetSkillDesc"); }
std::optional<std::string> CSkillDesc::GetSkillLevelDesc(int skillLevel) const { throw NotImplementedError("CSkillDesc::GetSkillLevelDesc"); }

} // namespace game
