#include "client/check/TableCheck.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>
#include <tuple>

#include "client/assets/AssetBundleManager.h"
#include "client/battle/AI_Base.h"
#include "client/check/StoryCheck.h"
#include "client/check/TemplatePaths.h"
#include "client/data/CSUtil.h"
#include "client/data/Costumes.h"
#include "client/data/Heroes.h"
#include "client/data/Monsters.h"
#include "client/data/Quests.h"
#include "client/data/Shop.h"
#include "client/data/Skills.h"
#include "client/data/Stages.h"
#include "client/data/Tables.h"
#include "client/data/UtilRewards.h"
#include "client/data/WaveConditionChecker.h"
#include "client/data/Waves.h"
#include "client/records/RuneInformation.h"
#include "client/story/tutorial/TutorialScript.h"
#include "engine/base/Text.h"
#include "engine/store/Json.h"
#include "engine/widgets/Localization.h"

namespace game {
namespace {

// ---- References between tables. "#" in a column name stands for any digit ----

struct Reference {
    const char *table, *column; // one number, or several separated by "/"; 0 and an empty cell mean no reference
    const char *target, *key;
};
const Reference references[] = {
    {"hero_table", "AwakeDest", "hero_table", "vnum"},
    {"hero_table", "trans_to", "hero_table", "vnum"},
    {"hero_table", "AIPattern", "BossPatternData", "ID"},
    {"hero_awake_table", "baseHeroVnum", "hero_table", "vnum"},
    {"HeroTranscendenceData", "Vnum", "hero_table", "vnum"},
    {"ExportImmuneData", "vnum", "hero_table", "vnum"},
    {"skill_data", "id", "hero_table", "vnum"},
    {"skill_slots", "vnum", "hero_table", "vnum"},
    {"heroesSelectData", "vnum", "hero_table", "vnum"},
    {"HeroTalkBoxData", "HeroVnum", "hero_table", "vnum"},
    {"ShopCostumeData", "id", "HeroCostumeData", "Id"},
    {"ShopCostumeData", "Heroid", "hero_table", "vnum"},
    {"scenarioherodata", "id", "world_dungeon_proto", "id"},
    {"scenarioherodata", "ScenarioHero0#Id", "hero_table", "vnum"},
    {"mob_table", "Monster_#_No", "hero_table", "vnum"},
    {"mob_table", "Monster_#_AI", "BossPatternData", "ID"},
    {"wave_table", "WaveNo", "mob_table", "No"},
    {"world_dungeon_proto", "drop_item0#", "worlddropdata", "id"},
    {"world_dungeon_proto", "next_stage_id_#", "world_dungeon_proto", "id"},
    {"world_dungeon_proto", "openflag_stage_desc", "world_dungeon_proto", "id"},
    {"chapter_reward", "mission_#", "quest_data", "id"},
    {"chapter_reward", "next_mission", "chapter_reward", "id"},
    {"GuildEXPData", "BuffLevel", "GuildContributionBuffData", "BuffClassId"},
    {"GuildEXPData", "RewardLevel", "GuildCheckRewardData", "RewardClassId"},
};

// The columns of a reward: its type and two values.
struct Reward {
    const char *table, *type, *value0, *value1;
};
const Reward rewards[] = {
    {"userExpDataProto", "reward_#_type", "reward_#_value_0", "reward_#_value_1"},
    {"quest_data", "reward_#_type", "reward_#_value_0", "reward_#_value_1"},
    {"chapter_reward", "reward_#_type", "reward_#_value_0", "reward_#_value_1"},
    {"shopmileagedata", "reward_#_type", "reward_#_value_0", "reward_#_value_1"},
    {"GuildRaidRewardData", "reward_#_type", "reward_#_value_0", "reward_#_value_1"},
    {"GuildWarRewardData", "Reward_#_Type", "Reward_#_Value_0", "Reward_#_Value_1"},
    {"GuildContributionRewardData", "Reward_#_Type", "Reward_#_Value_0", "Reward_#_Value_1"},
    {"GuildContributionRankRewardData", "Reward_#_Type", "Reward_#_Value_0", "Reward_#_Value_1"},
    {"GuildCheckRewardData", "RewardType0#", "GiveValue0#", ""},
    {"WorldBossRewardData", "Reward_#_Type1", "Reward_#_Type2", "Reward_#_Type3"},
    {"arena_rewards", "ArenaReward#_Type", "ArenaReward#_Value0", "ArenaReward#_Value1"},
    {"AttendanceRewards", "reward_type", "reward_value0", "reward_value1"},
    {"kakao_invitable_reward", "reward_type", "value0", "value1"},
    {"worlddropdata", "RewardType01", "RewardType02", "RewardType03"},
};

// Localisation keys that rows need. "{0}" stands for the cell.
struct TextOf {
    const char *table, *column, *key;
};
const TextOf textsOf[] = {
    {"skill_data", "SkillName", "Text_SkillDesc_{0}"},
    {"skill_data", "SkillName", "Text_SkillDesc_{0}_Desc"},
    {"wave_table", "LevelName", "{0}"},
    {"ContentsOpenFlag", "localKey", "{0}"},
    {"HeroTalkBoxData", "Key", "{0}"},
    {"shopattendancedata", "textKey", "{0}"},
    {"ShopCostumeData", "IconName", "Text_{0}"},
    {"TutorialData", "Description_Nimue", "{0}"},
    {"TutorialData", "Description_Hand", "{0}"},
    {"TutorialData", "Description_Banner", "{0}"},
};

// ---- Reading ----

bool fits(std::string_view name, std::string_view pattern) {
    return name.size() == pattern.size() && std::equal(name.begin(), name.end(), pattern.begin(), [](char c, char p) {
               return p == '#' ? c >= '0' && c <= '9' : c == p;
           });
}

// A file with its rows; the name of the reader is the path of the file.
using Sheet = CSVReader;

std::vector<std::string> columnsOf(const Sheet& sheet, std::string_view pattern) {
    std::vector<std::string> fitting;
    for (int i = 0; i < sheet.COLS(); i++)
        if (fits(sheet.GetSubtitle(i), pattern)) fitting.emplace_back(sheet.GetSubtitle(i));
    return fitting;
}

// Makes the store load up-to-date index tables, so that an outdated one hides no other fault.
class FreshIndexes {
public:
    FreshIndexes() : tables(CSUtil::BuildIndexTables()), before(GameDataTable::LoadGameData) {
        GameDataTable::LoadGameData = [this](const std::string& name) {
            for (auto& [index, text] : tables)
                if (index == name) return std::optional(text);
            return before(name);
        };
    }
    ~FreshIndexes() { GameDataTable::LoadGameData = before; }
    FreshIndexes(const FreshIndexes&) = delete;

    const std::vector<std::pair<std::string, std::string>> tables;

private:
    decltype(GameDataTable::LoadGameData) before;
};

class TableCheck {
public:
    explicit TableCheck(const ContentSource& content) : content(content) {}
    std::vector<std::string> run();

private:
    struct Fault {
        std::string file;
        int line;
        std::string what;
        auto operator<=>(const Fault&) const = default;
    };

    const Sheet& table(const std::string& name) { return sheet("tables/" + name + ".csv"); }
    const Sheet& sheet(const std::string& file);
    const std::set<std::string, std::less<>>& keysOf(const std::string& table, const std::string& column);

    void fault(const Sheet& sheet, int row, const std::string& what) {
        faults.insert({sheet.name, sheet.lineOf(row), what});
    }
    // Calls `look` for each row. An error becomes a fault of the row.
    template <class F>
    void each(const Sheet& sheet, F look) {
        for (int row = 0; row < sheet.ROWS(); row++) {
            try {
                look(row);
            } catch (const Error& error) {
                fault(sheet, row, error.what());
            }
        }
    }
    void needKey(const Sheet& sheet, int row, std::string_view column, std::string_view value,
                 const std::string& target, const std::string& key);
    void needPicture(const Sheet& sheet, int row, const std::string& path);
    void needSprite(const Sheet& sheet, int row, const std::string& name);
    void needHero(const Sheet& sheet, int row, const std::string& name);
    void needFile(const Sheet& sheet, int row, const std::string& path) {
        if (!files.contains(path)) fault(sheet, row, "there is no " + path);
    }
    void needText(const Sheet& sheet, int row, const std::string& key) {
        if (!Localization::has(key)) fault(sheet, row, key + " has no text");
    }

    void readTexts();
    void checkWidths();
    void checkIndexes(const FreshIndexes& indexes);
    void checkReferences();
    void checkRewards();
    void checkReward(const Sheet& sheet, int row, const Reward& columns, const std::string& typeColumn);
    void checkTexts();
    void checkHeroes();
    void checkSummons();
    void checkQuests();
    void checkStages();
    void checkWaves();
    void checkScenes();
    void checkZone(const Sheet& sheet, const std::vector<int>& rows, const std::vector<Shared<SWaveInfo>>& waves);
    void checkMonsters();
    void checkPatterns();
    void checkStory();
    void checkTutorial();
    void checkPictures();

    const ContentSource& content;
    std::map<std::string, Shared<CSVReader>> sheets;
    std::map<std::string, std::set<std::string, std::less<>>> keys;
    std::set<std::string> files, icons; // all paths; names of icons and faces in lower case
    std::set<std::string> missing;      // pictures that are already reported
    std::set<Fault> faults;
};

const Sheet& TableCheck::sheet(const std::string& file) {
    auto& sheet = sheets[file];
    if (!sheet) {
        sheet = CSVReader::LoadCSV(content.read(file).value_or(""));
        if (!sheet) sheet = CSVReader::CreateReader();
        sheet->name = file;
    }
    return *sheet;
}

const std::set<std::string, std::less<>>& TableCheck::keysOf(const std::string& name, const std::string& column) {
    auto [found, isNew] = keys.try_emplace(name + "." + column);
    auto& sheet = table(name);
    for (int row = 0; isNew && row < sheet.ROWS(); row++) found->second.emplace(sheet.GetData(row, column));
    return found->second;
}

void TableCheck::needKey(const Sheet& sheet, int row, std::string_view column, std::string_view value,
                         const std::string& target, const std::string& key) {
    auto& known = keysOf(target, key); // empty when the table is missing, which is reported once
    if (!known.empty() && !known.contains(value))
        fault(sheet, row, format("{0} {1} is not in {2}", column, value.empty() ? "\"\"" : value, target));
}

// ---- Cells ----

void TableCheck::checkWidths() {
    for (auto& file : content.paths()) {
        if (!file.ends_with(".csv") || !(file.starts_with("tables/") || file.starts_with("texts/"))) continue;
        auto& rows = sheet(file);
        each(rows, [&](int row) {
            if (rows.hasCellsBeyondColumns(row))
                fault(rows, row, "has more cells than columns: a text with commas needs quotes");
        });
    }
}

void TableCheck::checkIndexes(const FreshIndexes& indexes) {
    for (auto& [name, text] : indexes.tables)
        if (content.read("tables/" + name + ".csv") != text)
            fault(table(name), -1, "is out of date: run \"./play tables\"");
    for (auto [name, key] : {std::pair("hero_table", "vnum"), std::pair("mob_table", "No")}) {
        std::set<std::string> seen;
        auto& sheet = table(name);
        each(sheet, [&](int row) {
            if (std::string value(sheet.GetData(row, key)); !seen.insert(value).second)
                fault(sheet, row, format("{0} {1} is already in the table", key, value));
        });
    }
}

void TableCheck::checkReferences() {
    for (auto& reference : references) {
        auto& sheet = table(reference.table);
        for (auto& column : columnsOf(sheet, reference.column))
            each(sheet, [&](int row) {
                for (auto& value : split(sheet.GetData(row, column), '/'))
                    if (!value.empty() && value != "0")
                        needKey(sheet, row, column, value, reference.target, reference.key);
            });
    }
}

void TableCheck::checkRewards() {
    for (auto& reward : rewards) {
        auto& sheet = table(reward.table);
        for (auto& column : columnsOf(sheet, reward.type))
            each(sheet, [&](int row) { checkReward(sheet, row, reward, column); });
    }
}

void TableCheck::checkReward(const Sheet& sheet, int row, const Reward& columns, const std::string& typeColumn) {
    auto type = tryEnum<REWARD_TYPE>(sheet.GetData(row, typeColumn));
    if (!type) return; // reported by the loader

    size_t digit = std::string_view(columns.type).find('#');
    auto value = [&](std::string column) {
        if (digit != std::string::npos) column = replaced(column, "#", typeColumn.substr(digit, 1));
        return std::string(sheet.GetData(row, column));
    };
    std::string first = value(columns.value0), second = value(columns.value1);
    size_t before = faults.size();
    switch (*type) {
        case REWARD_TYPE::HERO: needKey(sheet, row, typeColumn, first, "hero_table", "vnum"); break;
        case REWARD_TYPE::COSTUME: needKey(sheet, row, typeColumn, first, "HeroCostumeData", "Id"); break;
        case REWARD_TYPE::ITEM: needKey(sheet, row, typeColumn, second, "itemperdata", "id"); break;
        case REWARD_TYPE::RUNE: needKey(sheet, row, typeColumn, second, "runeperdata", "id"); break;
        case REWARD_TYPE::GRINDER: needKey(sheet, row, typeColumn, second, "GrinderPerData", "Id"); break;
        default: break;
    }
    if (faults.size() > before) return; // without its target, the reward has no icon
    for (bool lowest : {false, true})
        needPicture(sheet, row, GameDataTable::Instance().GetRewardIconPath(*type, first, second, lowest));
}

// ---- Texts ----

// Without words that follow a number, such as {0:day|days}: not every language has them.
std::set<std::string> placeholdersIn(std::string_view text) {
    std::set<std::string> places;
    for (size_t at = text.find('{'); at != std::string_view::npos; at = text.find('{', at + 1))
        if (text.substr(at, text.find('}', at) - at).find('|') == std::string_view::npos)
            places.emplace(text.substr(at, text.find_first_of(":}", at) - at));
    return places;
}

// Loads all texts. Each key needs a text in every language, with the same placeholders.
void TableCheck::readTexts() {
    std::map<std::string, std::string, std::less<>> fileOfKey;
    Localization::clear();
    for (auto& file : content.paths()) {
        if (!file.starts_with("texts/") || !file.ends_with(".csv")) continue;
        auto& texts = sheet(file);
        if (!texts.hasSubtitle("KEY")) continue;
        Localization::merge(content.read(file).value_or(""));
        each(texts, [&](int row) {
            std::string key(texts.GetData(row, "KEY"));
            auto [other, isNew] = fileOfKey.emplace(key, file);
            if (!isNew) fault(texts, row, format("{0} is also in {1}", key, other->second));
            std::string first(texts.GetData(row, texts.GetSubtitle(1)));
            for (int i = 1; i < texts.COLS(); i++) {
                std::string_view language = texts.GetSubtitle(i), text = texts.GetData(row, language);
                if (text.empty()) fault(texts, row, format("{0} has no text in {1}", key, language));
                else if (placeholdersIn(text) != placeholdersIn(first))
                    fault(texts, row, format("{0} has other placeholders in {1}", key, language));
            }
        });
    }
}

void TableCheck::checkTexts() {
    for (auto& need : textsOf) {
        auto& sheet = table(need.table);
        std::set<std::string> seen;
        each(sheet, [&](int row) {
            std::string cell(sheet.GetData(row, need.column));
            if (!cell.empty() && seen.insert(cell).second) needText(sheet, row, format(need.key, cell));
        });
    }
    auto& products = table("shopproductdata");
    each(products, [&](int row) {
        CProductData product;
        product.id = products.GetDataInt(row, "id");
        product.shopType = tryEnum<SHOP_TYPE>(products.GetData(row, "shop_type")).value_or(product.shopType);
        for (const char* ending : {"_Name", "_Content"}) needText(products, row, product.TextKey(ending));
    });
}

// ---- Heroes ----

void TableCheck::checkHeroes() {
    auto& tables = GameDataTable::Instance();
    auto& heroes = table("hero_table");
    each(heroes, [&](int row) {
        auto hero = tables.GetHeroInfo(heroes.GetDataInt(row, "vnum"));
        if (!hero) return; // reported by the loader
        needText(heroes, row, hero->NAME());
        if (hero->BaseHP <= 0) fault(heroes, row, format("hero {0} has no Hp", hero->vnum));
        if (!keysOf("heroStateData", "Job").contains(enumText(hero->Job)))
            fault(heroes, row, format("heroStateData has no row for the job {0}", enumText(hero->Job)));
        if (!hero->SkillEnable) return;

        auto skills = tables.GetSkills(hero->vnum);
        if (!skills || skills->activeSkills.empty())
            return fault(heroes, row, format("hero {0} has no active skills in skill_data", hero->vnum));
        for (int slot = 0; slot < static_cast<int>(skills->activeSkills.size()); slot++)
            if (tables.GetSkillLevelMax(hero->vnum, slot) == 0)
                fault(heroes, row, format("hero {0} has no levels of skill {1} in HeroSkillData", hero->vnum, slot));
    });
    auto& slots = table("skill_slots");
    each(slots, [&](int row) {
        int vnum = slots.GetDataInt(row, "vnum");
        const std::pair<const char*, int> columns[] = {{"active0_maxlevel", 0},
                                                       {"active1_maxlevel", 1},
                                                       {"active2_maxlevel", 2},
                                                       {"passive_maxlevel", 101},
                                                       {"leader_maxlevel", 102}};
        for (auto& [column, slot] : columns) {
            int highest = slots.GetDataInt(row, column), levels = tables.GetSkillLevelMax(vnum, slot);
            if (highest != levels)
                fault(slots, row, format("{0} is {1}, but the skill has {2} levels", column, highest, levels));
        }
    });
    auto& percents = table("HeroSkillData_LeaderPassive"); // texts show Percent, battles use Amount
    each(percents, [&](int row) {
        if (std::abs(percents.GetDataFloat(row, "Amount") * 100 - percents.GetDataFloat(row, "Percent")) > 0.01f)
            fault(percents, row, "Percent is not Amount times 100");
    });
}

void TableCheck::checkSummons() {
    auto& summons = table("gachaProto");
    each(summons, [&](int row) {
        if (summons.GetData(row, "reward_type") != "HERO") return;
        for (auto& hero : split(summons.GetData(row, "reward_value"), ','))
            needKey(summons, row, "reward_value", hero, "hero_table", "vnum");
    });
    auto& recipes = table("heroMixData");
    each(recipes, [&](int row) {
        if (auto hero = recipes.GetData(row, "MixHeroVnum"); hero != "GATCHA")
            needKey(recipes, row, "MixHeroVnum", hero, "hero_table", "vnum");
        for (auto& column : columnsOf(recipes, "MaterialHero0#ID"))
            if (recipes.GetData(row, replaced(column, "ID", "Type")) == "ID")
                needKey(recipes, row, column, recipes.GetData(row, column), "hero_table", "vnum");
    });
}

// ---- Quests and stages ----

void TableCheck::checkQuests() {
    auto& quests = table("quest_data");
    each(quests, [&](int row) {
        auto quest = GameDataTable::Instance().GetQuestData(quests.GetDataInt(row, "id"));
        if (!quest) return; // reported by the loader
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

// Starts with the stages that need no other one and follows the links in both directions: openflag_stage_desc and
// next_stage_id.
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
        if (stage.act == 0) return; // reported by the loader
        if (!open.contains(id)) fault(rows, row, format("stage {0} can never be reached", id));
        if (stage.world == WORLD_TYPE::DUNGEON &&
            tables.GetZoneCount(stage.world, stage.act, stage.stage, stage.difficulty) == 0)
            fault(rows, row, format("stage {0} has no waves", id));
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
        if (act != 0 && tables.GetStageRewardInfo(world, act, stage, difficulty).act == 0) // act 0 is no stage to choose
            fault(sheet, row, format("world_dungeon_proto has no stage {0}", key));
        auto rows = tables.ParseWaveRows(key);
        for (int zone = 1; zone <= tables.GetZoneCount(world, act, stage, difficulty); zone++)
            checkZone(sheet, rows, tables.GetWaveData(world, act, stage, zone, difficulty));
    });
}

void TableCheck::checkScenes() {
    auto& sheet = table("wave_table");
    std::map<std::string, std::string> last; // the scene of the row before, by stage
    each(sheet, [&](int row) {
        std::string stage, scene(sheet.GetData(row, "SceneName"));
        for (const char* column : {"World", "Act", "Stage", "Difficult"})
            stage.append(sheet.GetData(row, column)).append(" ");
        if (scene.empty()) return;
        auto nameOf = [](const std::string& path) { return path.substr(path.rfind('/') + 1); };
        const auto [before, isFirst] = last.try_emplace(stage, scene);
        needFile(sheet, row, "scenes/" + scene + ".txt");
        const std::string theme = scene.substr(0, scene.find('/'));
        if (sheet.GetData(row, "World") == "DUNGEON" && sheet.GetDataInt(row, "Act") > 0)
            needFile(sheet, row, // the town, when this was the last stage
                     format("templates/themes/{0}/{1}Stage01.txt", theme, theme.substr(theme.find('_') + 1)));
        if (isFirst) needFile(sheet, row, "pictures/stages/" + nameOf(scene) + ".jpg");
        else if (scene != before->second && scene.ends_with(nameOf(before->second))) // as the battle compares them
            fault(sheet, row, format("the battle stays in {0}: {1} ends alike", before->second, scene));
        before->second = scene;
    });
}

// Releases the waves of a zone one after the other, as if the players always won.
void TableCheck::checkZone(const Sheet& sheet, const std::vector<int>& rows,
                           const std::vector<Shared<SWaveInfo>>& waves) {
    std::map<int, std::set<float>> places; // of the monsters, by round, once the wave has come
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
            bool all = wave->checkerGroupType == SWaveInfo::ECheckerGroupType::ECheckGroupType_And;
            auto& conditions = wave->checkers;
            if (all ? !conditions.empty() && std::all_of(conditions.begin(), conditions.end(), isMet)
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

void TableCheck::checkPatterns() {
    auto& sheet = table("BossPatternData");
    each(sheet, [&](int row) {
        std::vector<std::string> unknown;
        const Shared<const CSVReader> borrowed(Shared<const CSVReader>(), &sheet);
        AI_Base::ReadStep(CSVRow(borrowed, row, "ID", "No"), unknown);
        for (auto& column : unknown) fault(sheet, row, "patterns have no column " + column);
    });
}

void TableCheck::checkMonsters() {
    auto& tables = GameDataTable::Instance();
    auto& groups = table("mob_table");
    auto& used = keysOf("wave_table", "WaveNo");
    each(groups, [&](int row) {
        std::string no(groups.GetData(row, "No"));
        if (!used.contains(no)) fault(groups, row, format("no wave uses group {0}", no));
        auto monsters = tables.GetMonsterInfos(toIntOr(no, 0));
        for (auto& monster : monsters)
            for (size_t i = 0; i < monster->usedSkills.size(); i++) {
                int skill = monster->usedSkills[i], level = monster->usedSkillLevel[i];
                int highest = tables.GetSkillLevelMax(monster->No, skill > 100 ? skill : skill - 1);
                if (highest == 0) fault(groups, row, format("monster {0} has no skill {1}", monster->No, skill));
                else if (level > highest)
                    fault(groups, row, format("skill {0} of monster {1} has no level {2}", skill, monster->No, level));
            }
        tables.LoadPrefabs(monsters); // needs the growth factors of their levels
    });
}

void TableCheck::checkStory() {
    auto& clips = table("scenario_new");
    game::checkStory(clips, files, [&](int row, const std::string& what) { fault(clips, row, what); });
}

void TableCheck::checkTutorial() {
    const TemplatePaths objects(content);
    auto& steps = table("TutorialData");
    each(steps, [&](int row) {
        const std::string event(steps.GetData(row, "TriggerEvent")), behavior(steps.GetData(row, "Behavior"));
        if (!event.empty() && !tryEnum<TutorialScript::EVENT>(upper(event)))
            fault(steps, row, format("there is no event {0}", event));
        if (!TutorialScript::HasBehavior(behavior)) fault(steps, row, format("there is no behaviour {0}", behavior));
        TutorialScript::ScreenCaptureInfo layout;
        const std::string text(steps.GetData(row, "RoundBoxData"));
        if (!text.empty() && !tryFromJson(replaced(text, "|", ","), layout))
            return fault(steps, row, "RoundBoxData cannot be read");
        if (!layout.roundBoxParentPath.empty() && !objects.has(layout.roundBoxParentPath))
            fault(steps, row, format("no template has {0}", layout.roundBoxParentPath));
    });
}

// ---- Pictures and heroes ----

void TableCheck::needPicture(const Sheet& sheet, int row, const std::string& path) {
    if (path.empty() || icons.contains(lower(path.substr(path.rfind('/') + 1)))) return;
    if (missing.insert(path).second) fault(sheet, row, "there is no picture " + path);
}

void TableCheck::needSprite(const Sheet& sheet, int row, const std::string& name) {
    if (!files.contains("atlases/RewardIcon_Atlas/" + name + ".png"))
        fault(sheet, row, format("there is no picture \"{0}\" in RewardIcon_Atlas", name));
}

// A face, and a template in the folder of its thousands.
void TableCheck::needHero(const Sheet& sheet, int row, const std::string& name) {
    needPicture(sheet, row, name);
    needFile(sheet, row, format("templates/heroes/{0}/{1}.txt", AssetBundleManager::HeroShadKey(name), name));
}

void TableCheck::checkPictures() {
    auto& tables = GameDataTable::Instance();
    auto eachOf = [&](const char* name, auto look) {
        auto& rows = table(name);
        each(rows, [&](int row) { look(rows, row); });
    };
    eachOf("hero_table", [&](const Sheet& rows, int row) {
        if (auto hero = tables.GetHeroInfo(rows.GetDataInt(row, "vnum"))) needHero(rows, row, hero->MODEL());
    });
    eachOf("HeroCostumeData", [&](const Sheet& rows, int row) {
        if (auto costume = tables.GetHeroCostumeData(rows.GetDataInt(row, "Id"))) needHero(rows, row, costume->FACE());
    });
    eachOf("ShopCostumeData", [&](const Sheet& rows, int row) {
        needFile(rows, row, format("pictures/costumes/{0}.png", rows.GetData(row, "IconName")));
    });
    eachOf("skill_data", [&](const Sheet& rows, int row) {
        needPicture(rows, row, "Skill/" + std::string(rows.GetData(row, "IconPath")));
    });
    eachOf("GuildMarkData", [&](const Sheet& rows, int row) {
        needPicture(rows, row, "GuildMark/" + std::string(rows.GetData(row, "GuildMarkName")));
    });
    eachOf("grinder_data", [&](const Sheet& rows, int row) {
        needPicture(rows, row, tables.GetGrinderIconPath(rows.GetDataInt(row, "ID")).value_or(""));
    });
    eachOf("herorunelevel", [&](const Sheet& rows, int row) {
        RuneInformation rune;
        rune.grade = rows.GetDataEnum<RUNE_GRADE>(row, "Grade");
        for (auto type : enumValues<RUNE_TYPE>()) {
            rune.itemType = type;
            needPicture(rows, row, rune.ICON_PATH());
        }
    });
    eachOf("heroitemlevel", [&](const Sheet& rows, int row) {
        std::string star(rows.GetData(row, "StarRate")), grade(rows.GetData(row, "Grade"));
        for (auto type : enumValues<ITEM_TYPE>())
            if (auto piece = tryEnum<REWARD_TYPE>("SELECT_ITEM_" + enumText(type)))
                needPicture(rows, row, tables.GetRewardIconPath(*piece, star, grade, false));
    });
    eachOf("shopproductdata", [&](const Sheet& rows, int row) {
        std::string icon(rows.GetData(row, "product_icon"));
        auto type = rows.GetDataEnum<PRODUCT_TYPE>(row, "product_type");
        needSprite(rows, row, icon.empty() ? *UtilFunctions::GetRewardSpriteName(type, "RewardIcon_Atlas") : icon);
    });
    eachOf("shopattendancedata",
           [&](const Sheet& rows, int row) { needSprite(rows, row, std::string(rows.GetData(row, "iconName"))); });
}

std::vector<std::string> TableCheck::run() {
    auto& tables = GameDataTable::Instance();
    auto collector = std::make_unique<TableFaults>([this](const std::string& table, int line, const std::string& what) {
        bool isAsset = table.find('/') == std::string::npos; // else a sheet of this check
        faults.insert({isAsset ? "tables/" + table + ".csv" : table, line, what});
    });
    FreshIndexes indexes;
    tables.InitializeAll();
    tables.Initialize_ArenaTwoHeroDataTable();
    tables.Initialize_ArenaTwoItemDataTable();
    readTexts();
    for (auto& path : content.paths()) {
        files.insert(path);
        if (path.starts_with("pictures/icons/") || path.starts_with("pictures/faces/"))
            icons.insert(lower(path.substr(path.rfind('/') + 1, path.rfind('.') - path.rfind('/') - 1)));
    }
    checkWidths();
    checkIndexes(indexes);
    checkReferences();
    checkRewards();
    checkTexts();
    checkHeroes();
    checkSummons();
    checkQuests();
    checkStages();
    checkWaves();
    checkScenes();
    checkMonsters();
    checkPatterns();
    checkStory();
    checkTutorial();
    checkPictures();
    collector->addUnreadColumns(); // last, since heroes, waves and monsters are read on demand

    std::vector<std::string> lines;
    for (auto& fault : faults) lines.push_back(format("{0}:{1}: {2}", fault.file, fault.line, fault.what));
    return lines;
}

} // namespace

std::vector<std::string> checkTables(const ContentSource& content) { return TableCheck(content).run(); }

} // namespace game
