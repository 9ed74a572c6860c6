#include "client/check/TableCheck.h"

#include <algorithm>

#include "client/check/StoryCheck.h"
#include "client/check/TemplatePaths.h"
#include "client/data/GameDataTable.h"
#include "client/data/Monsters.h"
#include "client/data/Quests.h"
#include "client/data/Stages.h"
#include "client/data/WaveConditionChecker.h"
#include "client/data/Waves.h"
#include "client/story/tutorial/TutorialScript.h"
#include "engine/base/Text.h"
#include "engine/core/Scene.h"
#include "engine/core/Template.h"
#include "engine/store/Json.h"

namespace game {

void TableCheck::checkQuests() {
    auto& quests = table("quest_data");
    each(quests, [&](int row) {
        auto quest = GameDataTable::Instance().GetQuestData(quests.GetDataInt(row, "id"));
        if (!quest) return; // an unreadable row, already reported
        for (auto& key : {quest->NameDesc(), quest->ContentDesc(), quest->SummaryDesc()}) needText(quests, row, key);
        if (quest->add_trigger == QUEST_ADD_TRIGGER::AFTER_COMPLETE)
            needKey(quests, row, "add_trigger_value", quest->add_trigger_value, "quest_data", "id");
        for (int id : quest->require_type_ids) {
            if (id == 0) continue;
            if (quest->type == QUEST_TYPE::CLEAR)
                needKey(quests, row, "require_type_id", std::to_string(id), "world_dungeon_proto", "id");
            if (quest->type == QUEST_TYPE::KILL)
                needKey(quests, row, "require_type_id", std::to_string(id), "hero_table", "vnum");
        }
    });
}

// Reports stages that nobody can reach. Begins with those that need no other stage, and follows the links in both
// directions: openflag_stage_desc names the stage before, next_stage_id_1 and _2 those after it.
void TableCheck::checkStages() {
    auto& tables = GameDataTable::Instance();
    auto stages = tables.GetAllDungeonInfo();
    std::set<std::string> open;
    for (auto& stage : stages)
        if (stage.openflag_stage_desc.empty()) open.insert(std::to_string(stage.id));
    for (size_t before = 0; before != open.size();) {
        before = open.size();
        for (auto& stage : stages) {
            if (open.contains(stage.openflag_stage_desc)) open.insert(std::to_string(stage.id));
            if (!open.contains(std::to_string(stage.id))) continue;
            for (auto& next : {stage.next_stage_id_1, stage.next_stage_id_2})
                if (!next.empty()) open.insert(next);
        }
    }

    auto& rows = table("world_dungeon_proto");
    each(rows, [&](int row) {
        std::string id(rows.GetData(row, "id"));
        auto stage = tables.GetWorldDungeonInfo(toIntOr(id, 0));
        if (stage.act == 0) return; // an unreadable row, already reported
        inGame(rows, row, [&] {
            stage.open_date();
            stage.close_date();
            for (auto time : {&WorldDungeonRewardData::open_time01, &WorldDungeonRewardData::open_time02,
                              &WorldDungeonRewardData::open_time03, &WorldDungeonRewardData::open_time04,
                              &WorldDungeonRewardData::open_time05})
                (stage.*time)();
        });
        if (!open.contains(id)) fault(rows, row, format("stage {0} can never be reached", id));
        if (stage.world == WORLD_TYPE::DUNGEON &&
            tables.GetZoneCount(stage.world, stage.act, stage.stage, stage.difficulty) == 0)
            fault(rows, row, format("stage {0} has no waves", id));
    });
    auto& missions = table("chapter_reward");
    each(missions, [&](int row) {
        const auto difficulty = missions.GetDataEnum<DUNGEON_DIFFICULTY>(row, "difficulty");
        const int act = missions.GetDataInt(row, "act");
        if (tables.GetStageCount(WORLD_TYPE::DUNGEON, act, difficulty) == 0)
            fault(missions, row, format("act {0} has no stages on {1}", act, enumText(difficulty)));
    });
    auto& notices = table("ContentsOpenFlag");
    each(notices, [&](int row) {
        const int level = notices.GetDataInt(row, "value00");
        if (notices.GetDataEnum<OPEN_FLAG>(row, "flag") == OPEN_FLAG::USER_LEVELUP)
            return needKey(notices, row, "value00", std::to_string(level), "userExpDataProto", "Level");
        const int act = notices.GetDataInt(row, "act"), stage = notices.GetDataInt(row, "stage");
        if (tables
                .GetWorldDungeonInfo(notices.GetDataEnum<WORLD_TYPE>(row, "world"), act, stage,
                                     notices.GetDataEnum<DUNGEON_DIFFICULTY>(row, "difficulty"))
                .act == 0)
            fault(notices, row, format("there is no stage {0}-{1}", act, stage));
    });
}

void TableCheck::checkWaves() {
    auto& tables = GameDataTable::Instance();
    auto& sheet = table("wave_table");
    std::set<std::string> seen;
    each(sheet, [&](int row) {
        if (sheet.GetData(row, "Zone").empty()) fault(sheet, row, "Zone must be set in every row");
        auto world = sheet.GetDataEnum<WORLD_TYPE>(row, "World");
        auto difficulty = sheet.GetDataEnum<DUNGEON_DIFFICULTY>(row, "Difficult");
        int act = sheet.GetDataInt(row, "Act"), stage = sheet.GetDataInt(row, "Stage");
        std::string key = GameDataTable::GetStageKeyForDict(world, act, stage, difficulty);
        if (!seen.insert(key).second) return;
        // Act 0 is the prologue. Nobody chooses its stages, so they need no row in world_dungeon_proto.
        if (act != 0 && tables.GetStageRewardInfo(world, act, stage, difficulty).act == 0)
            fault(sheet, row, format("world_dungeon_proto has no stage {0}", key));
        if (!tables.GetSceneName(world, act, stage, difficulty))
            fault(sheet, row, "SceneName is empty in all rows of the stage");
        if (tables.GetStageName(world, act, stage, difficulty).empty())
            fault(sheet, row, "LevelName is empty in all rows of the stage");
        auto rows = tables.ParseWaveRows(key);
        for (int zone = 1; zone <= tables.GetZoneCount(world, act, stage, difficulty); zone++)
            checkZone(sheet, rows, tables.GetWaveData(world, act, stage, zone, difficulty));
    });
}

static bool hasHour(const std::string& scene, const std::string& hour) {
    const auto* text = static_cast<SceneText*>(findAsset(SceneText::kind, scene));
    if (!text) return false;
    const auto objects = readObjects(text->text, scene);
    const auto hours = std::ranges::find(objects, "Hours", &Object::name);
    return hours != objects.end() && (*hours)->find(hour);
}

void TableCheck::checkScenes() {
    auto& sheet = table("wave_table");
    std::map<std::pair<std::string, std::string>, bool> hours; // {scene, hour of the day} -> result of hasHour()
    std::map<std::string, std::string> lastScenes; // scene of the previous row, by stage
    each(sheet, [&](int row) {
        std::string stage, scene(sheet.GetData(row, "SceneName"));
        for (const char* column : {"World", "Act", "Stage", "Difficult"})
            stage.append(sheet.GetData(row, column)).append(" ");
        if (scene.empty()) return;
        auto nameOf = [](const std::string& path) { return path.substr(path.rfind('/') + 1); };
        const auto [before, isFirst] = lastScenes.try_emplace(stage, scene);
        needFile(sheet, row, "scenes/" + scene + ".txt");
        const std::string hour(sheet.GetData(row, "Hour"));
        if (!hour.empty()) {
            const auto [known, isNew] = hours.try_emplace({scene, hour});
            if (isNew) known->second = hasHour(scene, hour);
            if (!known->second) fault(sheet, row, format("{0} has no hour {1}", scene, hour));
        }
        const std::string theme = scene.substr(0, scene.find('/'));
        const bool isStory = sheet.GetData(row, "World") == "DUNGEON" && sheet.GetDataInt(row, "Act") > 0;
        if (isStory)
            // The town uses this template if the player's last stage has the same theme.
            needFile(sheet, row,
                     format("templates/themes/{0}/{1}Stage01.txt", theme, theme.substr(theme.find('_') + 1)));
        const std::string picture =
            isStory ? format("{0}-{1}", sheet.GetData(row, "Act"), sheet.GetData(row, "Stage")) : nameOf(scene) + hour;
        if (isFirst) needFile(sheet, row, "pictures/stages/" + picture + ".jpg");
        // The battle doesn't change the scene if the path of the next scene ends with the name of the present scene.
        else if (scene != before->second && scene.ends_with(nameOf(before->second)))
            fault(sheet, row, format("the battle stays in {0}: {1} ends alike", before->second, scene));
        before->second = scene;
    });
}

// Reports waves that never come: lets the waves of a zone come one after the other, as if the players always won.
void TableCheck::checkZone(const Sheet& sheet, const std::vector<int>& rows,
                           const std::vector<Shared<SWaveInfo>>& waves) {
    std::map<int, std::set<float>> places; // waveRound -> positions of its monsters, for the waves that have come
    auto isMet = [&](const Shared<WaveConditionChecker>& condition) {
        if (condition->checkType() == WaveConditionChecker::CHECKER_TYPE::FIRST) return true;
        return !places.empty() &&
               std::all_of(condition->relatedWaveNo.begin(), condition->relatedWaveNo.end(), [&](int round) {
                   return places.contains(round) &&
                          std::all_of(condition->args.begin(), condition->args.end(),
                                      [&](float place) { return places[round].contains(place); });
               });
    };
    for (size_t before = 1, now = 0; before != now; now = places.size()) {
        before = places.size();
        for (auto& wave : waves) {
            bool needsAll = wave->checkerGroupType == SWaveInfo::ECheckerGroupType::ECheckGroupType_And;
            auto& conditions = wave->checkers;
            if (needsAll ? !conditions.empty() && std::all_of(conditions.begin(), conditions.end(), isMet)
                         : std::any_of(conditions.begin(), conditions.end(), isMet)) {
                auto& taken = places[wave->waveRound];
                if (!keysOf("mob_table", "No").contains(std::to_string(wave->waveNo))) continue; // already reported
                for (auto& monster : GameDataTable::Instance().GetMonsterInfos(wave->waveNo))
                    taken.insert(static_cast<float>(monster->PLACE));
            }
        }
    }
    for (auto& wave : waves) {
        if (places.contains(wave->waveRound)) continue;
        auto isItsRow = [&](int row) {
            return sheet.GetDataInt(row, "Zone") == wave->Zone && sheet.GetDataInt(row, "WaveRound") == wave->waveRound;
        };
        auto row = std::find_if(rows.begin(), rows.end(), isItsRow);
        fault(sheet, row == rows.end() ? -1 : *row,
              format("wave {0} of zone {1} never comes: its conditions watch rounds or places without monsters",
                     wave->waveRound, wave->Zone));
    }
}

void TableCheck::checkStory() {
    auto& clips = table("scenario_new");
    game::checkStory(clips, files, [&](int row, const std::string& what) { fault(clips, row, what); });
}

void TableCheck::checkTutorial() {
    const TemplatePaths objects(content);
    auto& steps = table("TutorialData");
    each(steps, [&](int row) {
        const std::string behavior(steps.GetData(row, "Behavior")), group(steps.GetData(row, "Condition"));
        for (const char* column : {"TriggerEvent", "HideEvent"})
            if (const std::string event(steps.GetData(row, column));
                !event.empty() && !tryEnum<TutorialScript::EVENT>(upper(event)))
                fault(steps, row, format("there is no event {0}", event));
        if (!TutorialScript::HasCondition(group))
            fault(steps, row, format("Condition {0} never begins: it has no rule and no step with SAW", group));
        needOneOf(steps, row, "NimueType", {"LEFT", "RIGHT"});
        needOneOf(steps, row, "TouchType", {"touch", "through", "zone"});
        const std::string argument(steps.GetData(row, "BehaviorArg"));
        if (!TutorialScript::HasBehavior(behavior, argument))
            fault(steps, row, "there is no behaviour " + behavior + (argument.empty() ? "" : " " + argument));
        TutorialScript::ScreenCaptureInfo layout;
        const std::string text(steps.GetData(row, "RoundBoxData"));
        if (!text.empty() && !tryFromJson(replaced(text, "|", ","), layout))
            return fault(steps, row, "RoundBoxData cannot be read");
        if (!layout.roundBoxParentPath.empty() && !objects.has(layout.roundBoxParentPath))
            fault(steps, row, format("no template has {0}", layout.roundBoxParentPath));
        // The path must not lead to a fixed row of a list, since each player's list has another order.
        if (const size_t rows = layout.roundBoxParentPath.find("/Rows/");
            rows != std::string::npos && layout.roundBoxParentPath[rows + 6] != '*')
            fault(steps, row, "it shows a place in a list: name the thing, as in Rows/*SWORD");
    });
}

} // namespace game
