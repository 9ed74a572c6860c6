#include "client/data/Monsters.h"

#include "client/data/Tables.h"

namespace game {

// TO BUILD: every function below only says that it is missing.

void GameDataTable::Initialize_MobDataTable() { throw NotImplementedError("GameDataTable::Initialize_MobDataTable"); }
std::vector<Shared<SMonsterInfo>> GameDataTable::GetMonsterInfos(int id) const { throw NotImplementedError("GameDataTable::GetMonsterInfos"); }
std::vector<Shared<SMonsterInfo>> GameDataTable::ParseMonsterInfo(const CSVReader& reader, int row) { throw NotImplementedError("GameDataTable::ParseMonsterInfo"); }
Shared<SMonsterInfo> GameDataTable::GetStringToMonsterInfo(int no, int level, MonsterType monsterType, const std::string& skills, const std::string& abilities, float direction, bool bKeyMob, float scale, int ai, int place) { throw NotImplementedError("GameDataTable::GetStringToMonsterInfo"); }
void GameDataTable::LoadPrefabs(const std::vector<Shared<SMonsterInfo>>& monsters) const { throw NotImplementedError("GameDataTable::LoadPrefabs"); }

Shared<SMonsterInfo> SMonsterInfo::Clone() const { throw NotImplementedError("SMonsterInfo::Clone"); }
void SMonsterInfo::ModifyStat() { throw NotImplementedError("SMonsterInfo::ModifyStat"); }
Shared<CSkillContainer> SMonsterInfo::GetSkillContainer() const { throw NotImplementedError("SMonsterInfo::GetSkillContainer"); }
bool SMonsterInfo::HasUsedSkill(int slot) const { throw NotImplementedError("SMonsterInfo::HasUsedSkill"); }

} // namespace game
