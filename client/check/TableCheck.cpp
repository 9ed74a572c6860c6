#include "client/check/TableCheck.h"

#include <algorithm>
#include <cmath>
#include <map>
#include <set>

#include "client/assets/AssetBundleManager.h"
#include "client/data/CSUtil.h"
#include "client/data/Costumes.h"
#include "client/data/Heroes.h"
#include "client/data/Monsters.h"
#include "client/data/Quests.h"
#include "client/data/Skills.h"
#include "client/data/Stages.h"
#include "client/data/Story.h"
#include "client/data/Tables.h"
#include "client/data/UtilRewards.h"
#include "client/records/RuneInformation.h"
#include "engine/base/Text.h"
#include "engine/widgets/Localization.h"

namespace game {
namespace {

// ---- What refers to what. "#" stands for any digit ----

struct Reference {
    const char *table,
        *column; // cells hold a number, or several with "/" between; 0 and empty ones refer to nothing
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

// A reward: its kind and two values.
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

// Cells that hold the name of a member; a name that nobody knows would silently read as the first one.
struct Names {
    const char *table, *column;
    const EnumTable& (*members)();
};
const Names names[] = {
    {"hero_table", "TYPE", enumTable<JOB_TYPE>},
    {"hero_table", "Prop", enumTable<PROPERTY_TYPE>},
    {"hero_table", "Grade", enumTable<GRADE>},
    {"hero_awake_table", "type_#", enumTable<REWARD_TYPE>},
    {"heroStateData", "Job", enumTable<JOB_TYPE>},
    {"heroesSelectData", "Job", enumTable<JOB_TYPE>},
    {"heroesSelectData", "Prop", enumTable<PROPERTY_TYPE>},
    {"heroesSelectData", "Grade", enumTable<GRADE>},
    {"HeroCostumeData", "Prop", enumTable<PROPERTY_TYPE>},
    {"heroitembuild", "Main", enumTable<ITEM_ENHANCEMENT_TYPE>},
    {"heroitembuild", "Option#", enumTable<ITEM_ENHANCEMENT_TYPE>},
    {"heroitemlevel", "Grade", enumTable<ITEM_GRADE>},
    {"heroitemstat", "StatType", enumTable<ITEM_STAT>},
    {"heroitemstat", "Expression", enumTable<ITEM_EXPRESSION>},
    {"heroitemset", "SetType", enumTable<ITEM_SET>},
    {"herorunebuild", "Main", enumTable<RUNE_ENHANCEMENT_TYPE>},
    {"herorunebuild", "Option#", enumTable<RUNE_ENHANCEMENT_TYPE>},
    {"herorunelevel", "Grade", enumTable<RUNE_GRADE>},
    {"herorunestat", "StatType", enumTable<RUNE_STAT>},
    {"herorunestat", "Expression", enumTable<RUNE_EXPRESSION>},
    {"grinder_data", "SetType", enumTable<ITEM_SET>},
    {"grinder_data", "Grade", enumTable<ITEM_GRADE>},
    {"grinder_stat", "StatType", enumTable<ITEM_STAT>},
    {"world_dungeon_proto", "world_type", enumTable<WORLD_TYPE>},
    {"world_dungeon_proto", "difficulty", enumTable<DUNGEON_DIFFICULTY>},
    {"mob_table", "Monster_#_MobType", enumTable<MonsterType>},
    {"scenario_new", "World", enumTable<WORLD_TYPE>},
    {"scenario_new", "Difficulty", enumTable<DUNGEON_DIFFICULTY>},
    {"ContentsOpenFlag", "flag", enumTable<OPEN_FLAG>},
    {"ContentsOpenFlag", "world", enumTable<WORLD_TYPE>},
    {"chapter_reward", "difficulty", enumTable<DUNGEON_DIFFICULTY>},
    {"quest_data", "category", enumTable<QUEST_CATEGORY>},
    {"quest_data", "type", enumTable<QUEST_TYPE>},
    {"quest_data", "require_type", enumTable<REWARD_TYPE>},
    {"quest_data", "shortcut_type", enumTable<QUEST_SHORTCUT>},
    {"quest_data", "add_trigger", enumTable<QUEST_ADD_TRIGGER>},
    {"shopproductdata", "product_type", enumTable<PRODUCT_TYPE>},
    {"shopproductdata", "shop_type", enumTable<SHOP_TYPE>},
    {"shopproductdata", "price_type#", enumTable<PRICE_TYPE>},
    {"gachaProto", "type", enumTable<PRODUCT_TYPE>},
    {"gachaProto", "reward_type", enumTable<REWARD_TYPE>},
    {"shopattendancedata", "productType", enumTable<PRODUCT_TYPE>},
    {"shopmileagedata", "Grade", enumTable<REWARD_GRADE>},
    {"SlotsData", "Slot_type", enumTable<SLOT_TYPE>},
    {"arena_defines", "ArenaClass", enumTable<ARENA_TIER>},
    {"arena_rewards", "ArenaClass", enumTable<ARENA_TIER>},
    {"arena_victory_reward", "grade", enumTable<ARENA_TIER>},
    {"GuildRaidRewardData", "Grade", enumTable<GUILD_RAID_GRADE>},
    {"GuildWarRewardData", "GuildWarRewardType", enumTable<GuildWarRewardType>},
};

// The keys of texts that rows need: "{0}" stands for the cell.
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
    {"shopproductdata", "id", "Text_ShopProduct_P{0}_Name"},
    {"shopproductdata", "id", "Text_ShopProduct_P{0}_Content"},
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

// A table that knows the lines of its rows.
struct Sheet {
    std::string file;
    Shared<CSVReader> csv;
    std::vector<int> lines;

    std::string_view cell(int row, std::string_view column) const { return csv->GetData(row, column); }
    std::vector<std::string> columns(std::string_view pattern) const {
        std::vector<std::string> fitting;
        for (int i = 0; i < csv->COLS(); i++)
            if (fits(csv->GetSubtitle(i), pattern)) fitting.emplace_back(csv->GetSubtitle(i));
        return fitting;
    }
};

// Lets the store load index tables as they should be, so that one out of date hides nothing else.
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
    const Sheet& table(const std::string& name) { return sheet("tables/" + name + ".csv"); }
    const Sheet& sheet(const std::string& file);
    const std::set<std::string, std::less<>>& keysOf(const std::string& table, const std::string& column);

    void fault(const Sheet& sheet, int row, const std::string& what) {
        faults.push_back(
            format("{0}:{1}: {2}", sheet.file, row < 0 ? 1 : sheet.lines[static_cast<size_t>(row) + 1], what));
    }
    void needKey(const Sheet& sheet, int row, std::string_view column, std::string_view value,
                 const std::string& target, const std::string& key);
    void needPicture(const Sheet& sheet, int row, const std::string& path);
    void needSprite(const Sheet& sheet, int row, const std::string& name);
    void needHero(const Sheet& sheet, int row, const std::string& name);
    void needText(const Sheet& sheet, int row, const std::string& key) {
        if (!Localization::has(key)) fault(sheet, row, key + " has no text");
    }

    void readTexts();
    void checkIndexes(const FreshIndexes& indexes);
    void checkReferences();
    void checkRewards();
    void checkReward(const Sheet& sheet, int row, const Reward& columns, const std::string& typeColumn);
    void checkNames();
    void checkTexts();
    void checkHeroes();
    void checkSummons();
    void checkQuests();
    void checkStages();
    void checkWaves();
    void checkStory();
    void checkPictures();

    const ContentSource& content;
    std::map<std::string, Sheet> sheets;
    std::map<std::string, std::set<std::string, std::less<>>> keys;
    std::set<std::string> files, icons; // all files; what GetIcon finds, in lower case
    std::set<std::string> missing;      // told once, however many rows want it
    std::vector<std::string> faults;
};

const Sheet& TableCheck::sheet(const std::string& file) {
    if (auto known = sheets.find(file); known != sheets.end()) return known->second;
    std::string text = content.read(file).value_or("");
    Sheet sheet{file, CSVReader::LoadCSV(text.empty() ? "none" : text), {}};
    int number = 0;
    for (auto& line : split(text, '\n')) {
        number++;
        if (!line.empty() && line != "\r") sheet.lines.push_back(number); // as the reader leaves them out
    }
    return sheets[file] = std::move(sheet);
}

const std::set<std::string, std::less<>>& TableCheck::keysOf(const std::string& name, const std::string& column) {
    auto [found, isNew] = keys.try_emplace(name + "." + column);
    auto& sheet = table(name);
    for (int row = 0; isNew && row < sheet.csv->ROWS(); row++) found->second.emplace(sheet.cell(row, column));
    return found->second;
}

void TableCheck::needKey(const Sheet& sheet, int row, std::string_view column, std::string_view value,
                         const std::string& target, const std::string& key) {
    if (!keysOf(target, key).contains(value))
        fault(sheet, row, format("{0} {1} is not in {2}", column, value.empty() ? "\"\"" : value, target));
}

// ---- Cells ----

void TableCheck::checkIndexes(const FreshIndexes& indexes) {
    for (auto& [name, text] : indexes.tables)
        if (content.read("tables/" + name + ".csv") != text)
            fault(table(name), -1, "is out of date: run \"./play tables\"");
}

void TableCheck::checkReferences() {
    for (auto& reference : references) {
        auto& sheet = table(reference.table);
        for (auto& column : sheet.columns(reference.column))
            for (int row = 0; row < sheet.csv->ROWS(); row++)
                for (auto& value : split(sheet.cell(row, column), '/'))
                    if (!value.empty() && value != "0")
                        needKey(sheet, row, column, value, reference.target, reference.key);
    }
}

void TableCheck::checkRewards() {
    for (auto& reward : rewards) {
        auto& sheet = table(reward.table);
        for (auto& column : sheet.columns(reward.type))
            for (int row = 0; row < sheet.csv->ROWS(); row++) checkReward(sheet, row, reward, column);
    }
}

void TableCheck::checkReward(const Sheet& sheet, int row, const Reward& columns, const std::string& typeColumn) {
    std::string_view name = sheet.cell(row, typeColumn);
    if (name.empty()) return;
    auto type = tryEnum<REWARD_TYPE>(name);
    if (!type) return fault(sheet, row, format("{0} {1} is no reward", typeColumn, name));

    size_t digit = std::string_view(columns.type).find('#');
    auto value = [&](std::string column) {
        if (digit != std::string::npos) column = replaced(column, "#", typeColumn.substr(digit, 1));
        return sheet.cell(row, column);
    };
    std::string_view first = value(columns.value0), second = value(columns.value1);
    size_t before = faults.size();
    switch (*type) {
        case REWARD_TYPE::HERO: needKey(sheet, row, typeColumn, first, "hero_table", "vnum"); break;
        case REWARD_TYPE::COSTUME: needKey(sheet, row, typeColumn, first, "HeroCostumeData", "Id"); break;
        case REWARD_TYPE::ITEM: needKey(sheet, row, typeColumn, second, "itemperdata", "id"); break;
        case REWARD_TYPE::RUNE: needKey(sheet, row, typeColumn, second, "runeperdata", "id"); break;
        case REWARD_TYPE::GRINDER: needKey(sheet, row, typeColumn, second, "GrinderPerData", "Id"); break;
        default: break;
    }
    if (faults.size() > before) return; // the store could not answer
    for (bool lowest : {false, true})
        needPicture(sheet, row,
                    GameDataTable::Instance().GetRewardIconPath(*type, std::string(first), std::string(second),
                                                                lowest));
}

void TableCheck::checkNames() {
    for (auto& entry : names) {
        auto& sheet = table(entry.table);
        for (auto& column : sheet.columns(entry.column))
            for (int row = 0; row < sheet.csv->ROWS(); row++) {
                std::string_view name = sheet.cell(row, column);
                if (!name.empty() && !entry.members().ignoringCase(name))
                    fault(sheet, row, format("{0} {1} is no {2}", column, name, entry.members().name()));
            }
    }
}

// ---- Texts ----

std::set<std::string> placesIn(std::string_view text) {
    std::set<std::string> places;
    for (size_t at = text.find('{'); at != std::string_view::npos; at = text.find('{', at + 1))
        places.emplace(text.substr(at, text.find_first_of(":}", at) - at));
    return places;
}

// Every text stands in every language, with the same places for values.
void TableCheck::readTexts() {
    std::map<std::string, std::string, std::less<>> fileOfKey;
    Localization::clear();
    for (auto& file : content.paths()) {
        if (!file.starts_with("texts/") || !file.ends_with(".csv")) continue;
        auto& texts = sheet(file);
        if (!texts.csv->hasSubtitle("KEY")) continue;
        Localization::merge(content.read(file).value_or(""));
        for (int row = 0; row < texts.csv->ROWS(); row++) {
            std::string key(texts.cell(row, "KEY"));
            auto [other, isNew] = fileOfKey.emplace(key, file);
            if (!isNew) fault(texts, row, format("{0} stands in {1} too", key, other->second));
            std::string_view first = texts.cell(row, texts.csv->GetSubtitle(1));
            for (int i = 1; i < texts.csv->COLS(); i++) {
                std::string_view language = texts.csv->GetSubtitle(i), text = texts.cell(row, language);
                if (text.empty()) fault(texts, row, format("{0} has no text in {1}", key, language));
                else if (placesIn(text) != placesIn(first))
                    fault(texts, row, format("{0} has other places for values in {1}", key, language));
            }
        }
    }
}

void TableCheck::checkTexts() {
    for (auto& need : textsOf) {
        auto& sheet = table(need.table);
        std::set<std::string_view> seen;
        for (int row = 0; row < sheet.csv->ROWS(); row++)
            if (auto cell = sheet.cell(row, need.column); !cell.empty() && seen.insert(cell).second)
                needText(sheet, row, format(need.key, cell));
    }
}

// ---- Heroes ----

void TableCheck::checkHeroes() {
    auto& tables = GameDataTable::Instance();
    auto& heroes = table("hero_table");
    for (int row = 0; row < heroes.csv->ROWS(); row++) {
        auto hero = tables.GetHeroInfo(heroes.csv->GetDataInt(row, "vnum"));
        if (!hero) continue; // the index is stale
        needText(heroes, row, hero->NAME());
        if (!keysOf("heroStateData", "Job").contains(enumText(hero->Job)))
            fault(heroes, row, format("nothing tells how the job {0} grows", enumText(hero->Job)));
        if (!hero->SkillEnable) continue;

        auto skills = tables.GetSkills(hero->vnum);
        if (!skills || skills->activeSkills.empty()) {
            fault(heroes, row, format("hero {0} has no skills", hero->vnum));
            continue;
        }
        for (int slot = 0; slot < static_cast<int>(skills->activeSkills.size()); slot++)
            if (tables.GetSkillLevelMax(hero->vnum, slot) == 0)
                fault(heroes, row, format("hero {0} has no levels of skill {1}", hero->vnum, slot));
    }
    auto& slots = table("skill_slots");
    for (int row = 0; row < slots.csv->ROWS(); row++) {
        int vnum = slots.csv->GetDataInt(row, "vnum");
        const std::pair<const char*, int> columns[] = {{"active0_maxlevel", 0},
                                                       {"active1_maxlevel", 1},
                                                       {"active2_maxlevel", 2},
                                                       {"passive_maxlevel", 101},
                                                       {"leader_maxlevel", 102}};
        for (auto& [column, slot] : columns)
            if (int highest = slots.csv->GetDataInt(row, column); highest != tables.GetSkillLevelMax(vnum, slot))
                fault(slots, row,
                      format("{0} is {1}, but the skill has {2} levels", column, highest,
                             tables.GetSkillLevelMax(vnum, slot)));
    }
    auto& percents = table("HeroSkillData_LeaderPassive"); // the texts show them
    for (int row = 0; row < percents.csv->ROWS(); row++)
        if (std::abs(percents.csv->GetDataFloat(row, "Amount") * 100 - percents.csv->GetDataFloat(row, "Percent")) >
            0.01f)
            fault(percents, row, "Percent is not Amount times 100");
}

void TableCheck::checkSummons() {
    auto& summons = table("gachaProto");
    for (int row = 0; row < summons.csv->ROWS(); row++)
        if (summons.cell(row, "reward_type") == "HERO")
            for (auto& hero : split(summons.cell(row, "reward_value"), ','))
                needKey(summons, row, "reward_value", hero, "hero_table", "vnum");
    auto& recipes = table("heroMixData");
    for (int row = 0; row < recipes.csv->ROWS(); row++) {
        if (auto hero = recipes.cell(row, "MixHeroVnum"); hero != "GATCHA")
            needKey(recipes, row, "MixHeroVnum", hero, "hero_table", "vnum");
        for (auto& column : recipes.columns("MaterialHero0#ID"))
            if (recipes.cell(row, replaced(column, "ID", "Type")) == "ID")
                needKey(recipes, row, column, recipes.cell(row, column), "hero_table", "vnum");
    }
}

// ---- Quests and stages ----

void TableCheck::checkQuests() {
    auto& quests = table("quest_data");
    for (int row = 0; row < quests.csv->ROWS(); row++) {
        auto quest = GameDataTable::Instance().GetQuestData(quests.csv->GetDataInt(row, "id"));
        if (!quest) {
            fault(quests, row, "cannot be read");
            continue;
        }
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
    }
}

// The player starts with the stages that nothing opens; each clear opens those that name it, or that it
// names.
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
    for (int row = 0; row < rows.csv->ROWS(); row++) {
        std::string id(rows.cell(row, "id"));
        if (!open.contains(id)) fault(rows, row, format("stage {0} can never be reached", id));
        auto stage = tables.GetWorldDungeonInfo(toIntOr(id, 0));
        if (stage.world == WORLD_TYPE::DUNGEON &&
            tables.GetZoneCount(stage.world, stage.act, stage.stage, stage.difficulty) == 0)
            fault(rows, row, format("stage {0} has no waves", id));
    }
}

void TableCheck::checkWaves() {
    auto& tables = GameDataTable::Instance();
    auto& waves = table("wave_table");
    std::set<std::string> seen;
    for (int row = 0; row < waves.csv->ROWS(); row++) {
        auto world = waves.csv->GetDataEnum<WORLD_TYPE>(row, "World");
        auto difficulty = waves.csv->GetDataEnum<DUNGEON_DIFFICULTY>(row, "Difficult");
        int act = waves.csv->GetDataInt(row, "Act"), stage = waves.csv->GetDataInt(row, "Stage");
        if (waves.cell(row, "Zone").empty()) fault(waves, row, "Zone must stand on every row");
        if (!seen.insert(GameDataTable::GetStageKeyForDict(world, act, stage, difficulty)).second) continue;
        try {
            if (tables.GetStageRewardInfo(world, act, stage, difficulty).act == 0)
                fault(waves, row, "the stage of these waves does not exist");
            tables.GetStageData(world, act, stage, difficulty);
        } catch (const Error& error) {
            fault(waves, row, error.what());
        }
    }

    auto& groups = table("mob_table");
    auto& used = keysOf("wave_table", "WaveNo");
    for (int row = 0; row < groups.csv->ROWS(); row++) {
        std::string no(groups.cell(row, "No"));
        if (!used.contains(no)) fault(groups, row, format("group {0} is in no wave", no));
        size_t wanted = 0;
        for (auto& column : groups.columns("Monster_#_No")) wanted += groups.csv->GetDataInt(row, column) != 0;
        if (tables.GetMonsterInfos(toIntOr(no, 0)).size() != wanted) fault(groups, row, "a monster cannot be read");
    }
}

void TableCheck::checkStory() {
    using enum CScenarioClipData::SCENE_FUNC;
    auto& clips = table("scenario_new");
    for (int row = 0; row < clips.csv->ROWS(); row++) {
        auto kind = clips.csv->GetDataEnum<CScenarioClipData::SCENE_FUNC>(row, "MainValue");
        std::string_view who = clips.cell(row, "SubValue01");
        if (kind == Speech || kind == Narraition)
            needText(clips, row, "Text_Scenario_" + std::string(clips.cell(row, "SubValue03")));
        if (kind == Speech) needText(clips, row, "Text_CharacterName_" + std::string(who.substr(0, who.find('_'))));
        if (kind == Scene) needText(clips, row, "Text_Scene_" + std::string(clips.cell(row, "SubValue02")));
        if (kind == CharacterOn || kind == Speech) needHero(clips, row, std::string(who));
    }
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
    std::string path = format("templates/heroes/{0}/{1}.txt", AssetBundleManager::HeroShadKey(name), name);
    if (!files.contains(path)) fault(sheet, row, "there is no " + path);
}

void TableCheck::checkPictures() {
    auto& tables = GameDataTable::Instance();
    auto each = [&](const char* name, auto look) {
        auto& rows = table(name);
        for (int row = 0; row < rows.csv->ROWS(); row++) look(rows, row);
    };
    each("hero_table", [&](auto& rows, int row) {
        if (auto hero = tables.GetHeroInfo(rows.csv->GetDataInt(row, "vnum"))) needHero(rows, row, hero->MODEL());
    });
    each("HeroCostumeData", [&](auto& rows, int row) {
        if (auto costume = tables.GetHeroCostumeData(rows.csv->GetDataInt(row, "Id")))
            needHero(rows, row, costume->FACE());
    });
    each("ShopCostumeData", [&](auto& rows, int row) {
        std::string path = format("pictures/costumes/{0}.png", rows.cell(row, "IconName"));
        if (!files.contains(path)) fault(rows, row, "there is no " + path);
    });
    each("skill_data",
         [&](auto& rows, int row) { needPicture(rows, row, "Skill/" + std::string(rows.cell(row, "IconPath"))); });
    each("GuildMarkData", [&](auto& rows, int row) {
        needPicture(rows, row, "GuildMark/" + std::string(rows.cell(row, "GuildMarkName")));
    });
    each("grinder_data", [&](auto& rows, int row) {
        needPicture(rows, row, tables.GetGrinderIconPath(rows.csv->GetDataInt(row, "ID")).value_or(""));
    });
    each("herorunelevel", [&](auto& rows, int row) {
        RuneInformation rune;
        rune.grade = rows.csv->template GetDataEnum<RUNE_GRADE>(row, "Grade");
        for (auto type : enumValues<RUNE_TYPE>()) {
            rune.itemType = type;
            needPicture(rows, row, rune.ICON_PATH());
        }
    });
    each("heroitemlevel", [&](auto& rows, int row) {
        std::string star(rows.cell(row, "StarRate")), grade(rows.cell(row, "Grade"));
        for (auto type : enumValues<ITEM_TYPE>())
            if (auto piece = tryEnum<REWARD_TYPE>("SELECT_ITEM_" + enumText(type)))
                needPicture(rows, row, tables.GetRewardIconPath(*piece, star, grade, false));
    });
    each("shopproductdata", [&](auto& rows, int row) {
        std::string icon(rows.cell(row, "product_icon"));
        auto type = rows.csv->template GetDataEnum<PRODUCT_TYPE>(row, "product_type");
        needSprite(rows, row, icon.empty() ? *UtilFunctions::GetRewardSpriteName(type, "RewardIcon_Atlas") : icon);
    });
    each("shopattendancedata",
         [&](auto& rows, int row) { needSprite(rows, row, std::string(rows.cell(row, "iconName"))); });
}

std::vector<std::string> TableCheck::run() {
    FreshIndexes indexes;
    GameDataTable::Instance().InitializeAll();
    readTexts();
    for (auto& path : content.paths()) {
        files.insert(path);
        if (path.starts_with("pictures/icons/") || path.starts_with("pictures/faces/"))
            icons.insert(lower(path.substr(path.rfind('/') + 1, path.rfind('.') - path.rfind('/') - 1)));
    }
    checkIndexes(indexes);
    checkReferences();
    checkRewards();
    checkNames();
    checkTexts();
    checkHeroes();
    checkSummons();
    checkQuests();
    checkStages();
    checkWaves();
    checkStory();
    checkPictures();
    return faults;
}

} // namespace

std::vector<std::string> checkTables(const ContentSource& content) { return TableCheck(content).run(); }

} // namespace game
