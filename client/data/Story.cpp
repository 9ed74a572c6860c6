#include "client/data/Story.h"

#include "client/data/Tables.h"

namespace game {

// TO BUILD: every function below only says that it is missing.

void GameDataTable::Initialize_Scenario() { throw NotImplementedError("GameDataTable::Initialize_Scenario"); }
void GameDataTable::Initialize_UsableNPCData() { throw NotImplementedError("GameDataTable::Initialize_UsableNPCData"); }
void GameDataTable::Initialize_Tutorial() { throw NotImplementedError("GameDataTable::Initialize_Tutorial"); }
void GameDataTable::Initialize_HeroTalkBoxTable() { throw NotImplementedError("GameDataTable::Initialize_HeroTalkBoxTable"); }
void GameDataTable::Initialize_ContentsOpenFlageTable() { throw NotImplementedError("GameDataTable::Initialize_ContentsOpenFlageTable"); }
Rows<CScenarioClipData> GameDataTable::GetScenario(WORLD_TYPE world, DUNGEON_DIFFICULTY difficult, int Act, int Stage, SCENE_TYPE scene_type) const { throw NotImplementedError("GameDataTable::GetScenario"); }
bool GameDataTable::HasScenario(WORLD_TYPE world, DUNGEON_DIFFICULTY difficult, int Act, int Stage, SCENE_TYPE scene_type) const { throw NotImplementedError("GameDataTable::HasScenario"); }
Row<CScenarioHeroData> GameDataTable::GetScenarioHeroData(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty) const { throw NotImplementedError("GameDataTable::GetScenarioHeroData"); }
Row<CScenarioHeroData> GameDataTable::GetScenarioHeroDataForID(int id) const { throw NotImplementedError("GameDataTable::GetScenarioHeroDataForID"); }
const OrderedMap<std::string, Rows<TutorialData>>& GameDataTable::GetTutorialData() const { throw NotImplementedError("GameDataTable::GetTutorialData"); }
std::string GameDataTable::GetHeroTalkBoxMsg(int HeroVnum) const { throw NotImplementedError("GameDataTable::GetHeroTalkBoxMsg"); }
Rows<CContentsOpenFlagData> GameDataTable::GetContentsOpenFlagDatas(OPEN_FLAG flag) const { throw NotImplementedError("GameDataTable::GetContentsOpenFlagDatas"); }

std::string CScenarioClipData::GetMainKey(WORLD_TYPE world, DUNGEON_DIFFICULTY difficulty, int act, int stage, SCENE_TYPE type) { throw NotImplementedError("CScenarioClipData::GetMainKey"); }

} // namespace game
