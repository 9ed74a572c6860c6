#include "client/data/Story.h"

#include "client/data/Tables.h"

namespace game {

void GameDataTable::Initialize_UsableNPCData() {
    announceLoad(__func__);
    auto csv = needTable("scenarioherodata");
    for (int row = 0; row < csv->ROWS(); row++) {
        auto set = make<CScenarioHeroData>();
        set->id = csv->GetDataInt(row, "id");
        for (size_t i = 0; i < set->heroes.size(); i++) {
            auto& hero = set->heroes[i];
            std::string column = "ScenarioHero0" + std::to_string(i + 1);
            hero.Id = csv->GetDataInt(row, column + "Id");
            hero.Star = csv->GetDataInt(row, column + "Star");
            hero.Level = csv->GetDataInt(row, column + "Level");
            hero.SkillLv01 = csv->GetDataInt(row, column + "SkillLV01");
            hero.SkillLv02 = csv->GetDataInt(row, column + "SkillLV02");
        }
        set->ScenarioHeroCoolTime = csv->GetDataInt(row, "ScenarioHeroCoolTime");
        tables->scenarioHeroData.add(set->id, set);
    }
}

Row<CScenarioHeroData> GameDataTable::GetScenarioHeroDataForID(int id) const {
    return tables->scenarioHeroData.valueOr(id, nullptr);
}

// TO BUILD: every function below only says that it is missing.

void GameDataTable::Initialize_Scenario() { throw NotImplementedError("GameDataTable::Initialize_Scenario"); }
void GameDataTable::Initialize_Tutorial() { throw NotImplementedError("GameDataTable::Initialize_Tutorial"); }
void GameDataTable::Initialize_HeroTalkBoxTable() { throw NotImplementedError("GameDataTable::Initialize_HeroTalkBoxTable"); }
void GameDataTable::Initialize_ContentsOpenFlageTable() { throw NotImplementedError("GameDataTable::Initialize_ContentsOpenFlageTable"); }
Rows<CScenarioClipData> GameDataTable::GetScenario(WORLD_TYPE world, DUNGEON_DIFFICULTY difficult, int Act, int Stage, SCENE_TYPE scene_type) const { throw NotImplementedError("GameDataTable::GetScenario"); }
bool GameDataTable::HasScenario(WORLD_TYPE world, DUNGEON_DIFFICULTY difficult, int Act, int Stage, SCENE_TYPE scene_type) const { throw NotImplementedError("GameDataTable::HasScenario"); }
Row<CScenarioHeroData> GameDataTable::GetScenarioHeroData(WORLD_TYPE world, int act, int stage, DUNGEON_DIFFICULTY difficulty) const { throw NotImplementedError("GameDataTable::GetScenarioHeroData"); }
const OrderedMap<std::string, Rows<TutorialData>>& GameDataTable::GetTutorialData() const { throw NotImplementedError("GameDataTable::GetTutorialData"); }
std::string GameDataTable::GetHeroTalkBoxMsg(int HeroVnum) const { throw NotImplementedError("GameDataTable::GetHeroTalkBoxMsg"); }
Rows<CContentsOpenFlagData> GameDataTable::GetContentsOpenFlagDatas(OPEN_FLAG flag) const { throw NotImplementedError("GameDataTable::GetContentsOpenFlagDatas"); }

std::string CScenarioClipData::GetMainKey(WORLD_TYPE world, DUNGEON_DIFFICULTY difficulty, int act, int stage, SCENE_TYPE type) { throw NotImplementedError("CScenarioClipData::GetMainKey"); }

} // namespace game
