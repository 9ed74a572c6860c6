/*
 * Loads story scenes, guest heroes, tutorial steps, speech bubbles and content locks into the
 * shared tables and looks them up. The clips of a scene and the tutorial steps of a condition form
 * lists in table order; the other rows are stored one by one under a number. Scenes are stored and
 * found by the same text from GetMainKey. Guest heroes are found by the id of their stage, so the
 * stages must be loaded before GetScenarioHeroData is called.
 */
#include "client/data/Story.h"

#include <algorithm>

#include "client/data/Stages.h"
#include "client/data/Tables.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"

namespace game {

// ---- Clips ----

std::string CScenarioClipData::GetMainKey(WORLD_TYPE world, DUNGEON_DIFFICULTY difficulty, int act, int stage,
                                          SCENE_TYPE type) {
    return format("{0}_{1}_{2}_{3}_{4}", enumText(world), enumText(difficulty), act, stage, enumText(type));
}

// The name of a portrait begins with the number of its hero: H001100_Knight_Red.
int CScenarioClipData::Speaker() const {
    if (MainValue != SCENE_FUNC::Speech || !SubValue01.starts_with('H')) return 0;
    // In H001100_Knight_Red the underscore is at index 7, so the six characters from index 1 are
    // read, and 001100 gives 1100. Without an underscore the whole rest is read. A rest that is no
    // number gives 0.
    return toIntOr(SubValue01.substr(1, SubValue01.find('_') - 1), 0);
}

// Throws before the clip is stored, so stored scenes have no step of an unknown kind. The messages
// quote the cell from the table, because None no longer tells what was written there.
static void refuseUnnamed(const CScenarioClipData& clip, const CSVReader& csv, int row) {
    auto world = enumText(clip.World), scene = enumText(clip.SceneType), difficulty = enumText(clip.Difficulty);
    if (clip.SceneType == SCENE_TYPE::None)
        throw Error(format("[Scenario]Unknown scenario SceneType {0}(World:{1}, Stage:{2} SceneType:{3} Difficulty:{4}",
                           csv.GetData(row, "SceneType"), world, clip.Stage, scene, difficulty));
    if (clip.MainValue == CScenarioClipData::SCENE_FUNC::None)
        throw Error(
            format("[Scenario]Unknown scenario MainValue {0}(World:{1} Act:{2} Stage:{3} SceneType:{4} Difficulty:{5}",
                   csv.GetData(row, "MainValue"), world, clip.Act, clip.Stage, scene, difficulty));
}

void GameDataTable::Initialize_Scenario() {
    announceLoad(__func__);
    auto csv = findTable("scenario_new");
    if (!csv) return;
    eachRecord<CScenarioClipData>(*csv, [&](auto clip, int row) {
        refuseUnnamed(*clip, *csv, row);
        tables->scenarioClips[clip->GetMainKey()].push_back(clip);
    });
}

Rows<CScenarioClipData> GameDataTable::GetScenario(WORLD_TYPE world, DUNGEON_DIFFICULTY difficult, int Act, int Stage,
                                                   SCENE_TYPE scene_type) const {
    // An unknown scene gives an empty list.
    return tables->scenarioClips.valueOr(CScenarioClipData::GetMainKey(world, difficult, Act, Stage, scene_type), {});
}

bool GameDataTable::HasScenario(WORLD_TYPE world, DUNGEON_DIFFICULTY difficult, int Act, int Stage,
                                SCENE_TYPE scene_type) const {
    return tables->scenarioClips.contains(CScenarioClipData::GetMainKey(world, difficult, Act, Stage, scene_type));
}

// Searches the scenes before and after the stages of WORLD_TYPE::DUNGEON until one matches, and
// copies stages and clip lists on the way, so it is costly to call often. Forms of a hero differ
// in the last two digits: 1100 and 1130 both give 11. Clips without a numbered speaker give 0,
// which matches no hero number from 100 up.
bool playsInStory(int vnum) {
    const auto& tables = GameDataTable::Instance();
    const auto speaksIn = [&](const WorldDungeonRewardData& stage, SCENE_TYPE scene) {
        const auto clips = tables.GetScenario(stage.world, stage.difficulty, stage.act, stage.stage, scene);
        return std::ranges::any_of(clips, [&](auto& clip) { return clip->Speaker() / 100 == vnum / 100; });
    };
    return std::ranges::any_of(tables.GetDungeonInfos(WORLD_TYPE::DUNGEON), [&](auto& stage) {
        return speaksIn(stage, SCENE_TYPE::PRE) || speaksIn(stage, SCENE_TYPE::POST);
    });
}

// ---- Guest heroes ----

void GameDataTable::Initialize_UsableNPCData() {
    announceLoad(__func__);
    auto csv = needTable("scenarioherodata");
    eachRow(*csv, [&](int row) {
        auto set = make<CScenarioHeroData>();
        set->id = csv->GetDataInt(row, "id");
        for (size_t i = 0; i < set->heroes.size(); i++) {
            auto& hero = set->heroes[i];
            // The columns run from ScenarioHero01Id to ScenarioHero05Id. The fixed 0 in the name
            // suits at most nine heroes.
            std::string column = "ScenarioHero0" + std::to_string(i + 1);
            hero.Id = csv->GetDataInt(row, column + "Id");
            hero.Star = csv->GetDataInt(row, column + "Star");
            hero.Level = csv->GetDataInt(row, column + "Level");
            hero.SkillLv01 = csv->GetDataInt(row, column + "SkillLV01");
            hero.SkillLv02 = csv->GetDataInt(row, column + "SkillLV02");
        }
        set->ScenarioHeroCoolTime = csv->GetDataInt(row, "ScenarioHeroCoolTime");
        tables->scenarioHeroData.add(set->id, set);
    });
}

Row<CScenarioHeroData> GameDataTable::GetScenarioHeroDataForID(int id) const {
    return tables->scenarioHeroData.valueOr(id, nullptr);
}

Row<CScenarioHeroData> GameDataTable::GetScenarioHeroData(WORLD_TYPE world, int act, int stage,
                                                          DUNGEON_DIFFICULTY difficulty) const {
    // Leaves before the look-up, so that these worlds do not cause the error message below.
    if (world == WORLD_TYPE::GUILDPRACTICE || world == WORLD_TYPE::GUILDPRACTICE_CONTINUE ||
        world == WORLD_TYPE::GUILDARENA)
        return nullptr;
    auto info = GetStageRewardInfo(world, act, stage, difficulty);
    // A stage that exists but has no guests gives nullptr without a message. A defence deck also
    // passes this check, with its act 1, and is then searched for under id 0.
    if (info.act != 0) return GetScenarioHeroDataForID(info.id);
    log::error("[GetScenarioHeroData]Not found worldProto World:{0}, Act:{1}, Stage:{2}, Difficulty:{3}",
               enumText(world), act, stage, enumText(difficulty));
    return nullptr;
}

// ---- Tutorial ----

void GameDataTable::Initialize_Tutorial() {
    announceLoad(__func__);
    eachRecord<TutorialData>(*needTable("TutorialData"),
                             [&](auto step) { tables->tutorialData[step->Condition].push_back(step); });
}

// An empty key means that the step has no such text, so it is not passed on to the localisation.
static std::string textOf(const std::string& key) { return key.empty() ? "" : localized(key); }
std::string TutorialData::NIMUE_TALK() const { return textOf(Description_Nimue); }
std::string TutorialData::HAND_TALK() const { return textOf(Description_Hand); }
std::string TutorialData::BANNER() const { return textOf(Description_Banner); }

const OrderedMap<std::string, Rows<TutorialData>>& GameDataTable::GetTutorialData() const {
    // This is the table itself and no copy, so the reference is valid only as long as the tables
    // are.
    return tables->tutorialData;
}

// ---- Speech bubbles ----

void GameDataTable::Initialize_HeroTalkBoxTable() {
    announceLoad(__func__);
    eachRecord<TalkBoxData>(*needTable("HeroTalkBoxData"), [&](auto line) {
        // The key is the hero number and not the id of the row, because GetHeroTalkBoxMsg asks by
        // number.
        addFirst(tables->HeroTalkBoxTable, line->vNum, line,
                 "[Initialize_HeroTalkBoxTable] Duplicate key (HeroTalkVnum id:{0})");
    });
}

std::string GameDataTable::GetHeroTalkBoxMsg(int HeroVnum) const {
    auto& lines = tables->HeroTalkBoxTable;
    // The row for number 0 has to exist, since it is read for every hero without a row of his own.
    return localized(lines.at(lines.contains(HeroVnum) ? HeroVnum : 0)->Key);
}

// ---- Content locks ----

void GameDataTable::Initialize_ContentsOpenFlageTable() {
    announceLoad(__func__);
    eachRecord<CContentsOpenFlagData>(*needTable("ContentsOpenFlag"),
                                      [&](auto rule) { tables->ContentsOpenFlagDatas.add(rule->id, rule); });
}

Rows<CContentsOpenFlagData> GameDataTable::GetContentsOpenFlagDatas(OPEN_FLAG flag) const {
    // `rules` is a separate list, so erasing from it leaves the table as it is.
    auto rules = rowsOf(tables->ContentsOpenFlagDatas);
    std::erase_if(rules, [&](auto& rule) { return rule->flag != flag; });
    return rules;
}

RECORD(CScenarioClipData) {
    FIELDS(World, Difficulty, Act, Stage, SceneType, MainValue, Identity, SubValue01, SubValue02, SubValue03,
           SubValue04, SubValue05, Time);
}
RECORD(TutorialData) {
    FIELDS(ID, TriggerEvent, Condition, Description_Nimue, NimueType, Description_Hand, Description_Banner, Behavior,
           TouchType, AutoNext, HideEvent);
    // These two columns have other names than their fields, so they are bound one by one.
    to.field("BehaviorArg", &Self::BehaviorValue);
    to.field("RoundBoxData", &Self::ScreenData);
}
RECORD(TalkBoxData) {
    FIELDS(id, Key);
    to.field("HeroVnum", &Self::vNum);
}
RECORD(CContentsOpenFlagData) { FIELDS(id, flag, localKey, world, difficulty, act, stage, value00); }

} // namespace game
