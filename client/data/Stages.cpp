#include "client/data/Stages.h"

#include "client/data/Tables.h"

namespace game {

// TO BUILD: every function below only says that it is missing.

void GameDataTable::Initialize_WorldDungeonInfoTable() { throw NotImplementedError("GameDataTable::Initialize_WorldDungeonInfoTable"); }
WorldDungeonRewardData GameDataTable::GetStageRewardInfo(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty) const { throw NotImplementedError("GameDataTable::GetStageRewardInfo"); }
WorldDungeonRewardData GameDataTable::GetWorldDungeonInfo(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty) const { throw NotImplementedError("GameDataTable::GetWorldDungeonInfo"); }
WorldDungeonRewardData GameDataTable::GetWorldDungeonInfo(int id) const { throw NotImplementedError("GameDataTable::GetWorldDungeonInfo"); }
std::vector<WorldDungeonRewardData> GameDataTable::GetAllDungeonInfo() const { throw NotImplementedError("GameDataTable::GetAllDungeonInfo"); }
std::vector<WorldDungeonRewardData> GameDataTable::GetDungeonInfos(WORLD_TYPE world) const { throw NotImplementedError("GameDataTable::GetDungeonInfos"); }
int GameDataTable::GetStageCount(WORLD_TYPE inWorld, int inAct, DUNGEON_DIFFICULTY inDifficulty) const { throw NotImplementedError("GameDataTable::GetStageCount"); }
int GameDataTable::GetStageOpendKey(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty) const { throw NotImplementedError("GameDataTable::GetStageOpendKey"); }
int GameDataTable::GetDungeonRetake(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty) const { throw NotImplementedError("GameDataTable::GetDungeonRetake"); }
int GameDataTable::GetLimited_UserLevel(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty) const { throw NotImplementedError("GameDataTable::GetLimited_UserLevel"); }
std::optional<WorldDungeonRewardData> GameDataTable::GetDungeonMinMaxStageData(WORLD_TYPE type, int act, int stage, DUNGEON_DIFFICULTY difficulty) const { throw NotImplementedError("GameDataTable::GetDungeonMinMaxStageData"); }

DateTime WorldDungeonRewardData::open_date() const { throw NotImplementedError("WorldDungeonRewardData::open_date"); }
DateTime WorldDungeonRewardData::close_date() const { throw NotImplementedError("WorldDungeonRewardData::close_date"); }
TimeSpan WorldDungeonRewardData::open_time01() const { throw NotImplementedError("WorldDungeonRewardData::open_time01"); }
TimeSpan WorldDungeonRewardData::open_time02() const { throw NotImplementedError("WorldDungeonRewardData::open_time02"); }
TimeSpan WorldDungeonRewardData::open_time03() const { throw NotImplementedError("WorldDungeonRewardData::open_time03"); }
TimeSpan WorldDungeonRewardData::open_time04() const { throw NotImplementedError("WorldDungeonRewardData::open_time04"); }
TimeSpan WorldDungeonRewardData::open_time05() const { throw NotImplementedError("WorldDungeonRewardData::open_time05"); }

} // namespace game
