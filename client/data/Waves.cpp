#include "client/data/Waves.h"

#include "client/data/Tables.h"

namespace game {

// TO BUILD: every function below only says that it is missing.

void GameDataTable::Initialize_WaveDataTable() { throw NotImplementedError("GameDataTable::Initialize_WaveDataTable"); }
std::string GameDataTable::GetStageKeyForDict(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult) { throw NotImplementedError("GameDataTable::GetStageKeyForDict"); }
std::vector<int> GameDataTable::ParseWaveRows(const std::string& key) const { throw NotImplementedError("GameDataTable::ParseWaveRows"); }
std::vector<Shared<SWaveInfo>> GameDataTable::ParseStageWaves(const std::string& key) const { throw NotImplementedError("GameDataTable::ParseStageWaves"); }
std::vector<Shared<SWaveInfo>> GameDataTable::ParseStageWaves(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficult) const { throw NotImplementedError("GameDataTable::ParseStageWaves"); }
std::vector<Shared<SWaveInfo>> GameDataTable::GetStageData(WORLD_TYPE inWorld, int inAct, int inStage, DUNGEON_DIFFICULTY inDifficulty) const { throw NotImplementedError("GameDataTable::GetStageData"); }
std::vector<Shared<SWaveInfo>> GameDataTable::GetWaveData(WORLD_TYPE world, int Act, int Stage, int Zone, DUNGEON_DIFFICULTY difficulty) const { throw NotImplementedError("GameDataTable::GetWaveData"); }
int GameDataTable::GetZoneCount(WORLD_TYPE inWorld, int inAct, int inStage, DUNGEON_DIFFICULTY inDifficulty) const { throw NotImplementedError("GameDataTable::GetZoneCount"); }
std::string GameDataTable::GetStageName(WORLD_TYPE world, int inAct, int stage, DUNGEON_DIFFICULTY difficulty) const { throw NotImplementedError("GameDataTable::GetStageName"); }
std::optional<std::string> GameDataTable::GetSceneName(WORLD_TYPE world, int inAct, int stage, DUNGEON_DIFFICULTY difficulty) const { throw NotImplementedError("GameDataTable::GetSceneName"); }

Shared<SWaveInfo> SWaveInfo::Clone() const { throw NotImplementedError("SWaveInfo::Clone"); }

} // namespace game
