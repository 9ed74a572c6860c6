// Finds numbers that can be read, but must be mistakes: too high or low, missing in a series, or in the wrong order.
#include <algorithm>
#include <map>

#include "client/check/TableCheck.h"
#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "engine/base/Text.h"

namespace game {
namespace {

// In the column names of this file, "#" stands for any digit.

// Columns that must not be empty: without these names and texts a row means nothing.
struct Needs {
    // `columns` is one text with spaces between the column names, so a name with a space in it
    // cannot be listed. The entries of `needs` and `signedNumbers` go through columnsOf(), where
    // "#" works as a pattern; `growing` reads its names literally.
    const char *table, *columns;
};
const Needs needs[] = {
    {"skill_data", "SkillName"},
    {"heroStateData", "Job"},
    {"HeroCostumeData", "Prop Name"},
    {"heroitemstat", "StatType Expression"},
    {"herorunestat", "StatType Expression"},
    {"grinder_stat", "StatType Expression"},
    {"grinder_data", "SetType Grade"},
    {"heroitemset", "SetType"},
    {"heroitembuild", "Main"},
    {"herorunebuild", "Main"},
    {"ArenaTwoItemData", "ITEM_TYPE ITEM_SET ITEM_GRADE Item_MainStat"},
    {"quest_data", "category type"},
    {"gachaProto", "type reward_type reward_value"},
    {"shopproductdata", "product_type shop_type price_type1 openday"},
    {"shopmileagedata", "Grade"},
    {"shopattendancedata", "productType textKey"},
    {"SlotsData", "Slot_type Sell_type"},
    {"ContentsOpenFlag", "localKey"},
    {"HeroTalkBoxData", "Key"},
};

// The lowest and the highest number that a column may have. An empty cell is 0.
struct Limits {
    const char *table, *columns;
    // Both bounds are allowed values. An entry that gives only one number sets `least` and leaves
    // the top at a billion, as with Atk and Def, which must just be 1 or more.
    double least, most = 1e9;
};
// Because an empty cell counts as 0, `least` also decides whether a cell may stay empty: with 1 or
// 0.1 it must be filled, with 0 or -0.9 it may be blank.
const Limits limits[] = {
    {"hero_table", "StartStarRate", 1, Constants::MAX_STARS},
    {"hero_table", "AWAKEN", 0, 2},
    {"hero_table", "Atk Def", 1},
    {"hero_table", "AtkSpeed MoveSpeed", 0.1, 5},
    {"hero_table", "AtkRange", 0.1, 50},
    {"hero_table", "AtkCount", 1, 10},
    {"hero_table", "CriRate", 0, 1},
    {"hero_table", "CriDmgRate RecoveryRate", 0, 5},
    {"HeroCostumeData", "CriRate", 0, 1},
    {"HeroCostumeData", "AtkSpeed MoveSpeed CriDmgRate RecoveryRate", 0, 5},
    {"HeroTranscendenceData", "CriRate", 0, 1},
    {"HeroTranscendenceData", "AtkSpeed MoveSpeed CriDmgRate RecoveryRate", 0, 5},
    {"hero_awake_table", "baseHeroVnum", 1},
    {"hero_fusion_exp_table", "star_# super_chick", 1},
    {"hero_sellprice", "base awake_1 awake_2", 1},
    {"skill_slots", "active# passive leader", 1, 7},
    {"HeroSkillData", "Cost", 1, 100},
    {"HeroSkillData", "Range Radius", 0, 50},
    {"HeroSkillData", "TargetCount", 0, 20},
    {"HeroSkillData", "Status#_Duration", 0, 100},
    {"HeroSkillData_LeaderPassive", "AttackAddStatusDuration", 0, 100},
    {"ExportImmuneData", "vnum Immune", 1},
    {"SoulStoneProduct", "SoulStoneDrop NeedGold", 1},
    {"heroMixData", "id MixGold", 1},
    {"heroMixData", "MixHeroStar", 1, Constants::MAX_STARS},
    {"heroMixData", "MaterialHero0#Star", 0, Constants::MAX_STARS},
    {"heroMixData", "MaterialHero0#FirstSkill MaterialHero0#SecondSkill", 0, 5},
    {"heroMixData", "MaterialHeroOverlap", 0, 1},
    {"scenarioherodata", "ScenarioHero0#Star", 0, Constants::MAX_STARS},
    {"scenarioherodata", "ScenarioHeroCoolTime", 1},

    {"mob_table", "Monster_#_Scale", -0.9, 10},
    {"mob_table", "Monster_#_Dir", 0, 12},
    {"wave_table", "WaveDelay", 0, 60},
    {"world_dungeon_proto", "slots", 1, Constants::MAX_HEROSLOT_PER_PARTY},
    {"world_dungeon_proto", "retake", 1},
    {"worlddropdata", "id RewardMinValue", 1},
    {"worlddropdata", "PerValue", 1, 1000},
    {"chapter_reward", "mission_#", 1},

    {"heroitemstat", "#StarMin #StarMax", 1},
    {"grinder_stat", "RAREMin HEROICMin LEGENDMin", 1},
    {"herorunestat", "NORMALMin MAGICMin RAREMin HEROICMin LEGENDMin", 1},
    {"heroitemset", "SetForm", 1, 6},
    {"heroitemlevel", "FusionEXP BuildGold SellGold LiftGold", 1},
    {"herorunelevel", "FusionEXP BuildGold PromotionGold PromotionSoulCoin BuyGold SellGold LiftSoulCoin", 1},
    {"heroitemexchange", "ExchangePay ExchangeLock", 1},
    {"grinder_data", "ID GrinderGold BuyGold SellGold", 1},

    {"quest_data", "require_cnt", 1},
    {"userExpDataProto", "MaxKeyValue", 1},
    {"SlotsData", "SellPrice OpenSlot", 1},
    {"shopproductdata", "price_value1 give_value", 1},
    {"shopproductdata", "sale_value", 0, 100},
    {"shopproductdata", "buy_limit_period", 0, 30},
    {"ShopCostumeData", "id Heroid", 1},
    {"shopattendancedata", "grade", 0, 6},
    {"shopmileagedata", "per_value", 1},
    {"kakao_invitable_reward", "count", 1},

    {"ArenaTwoHeroData", "Star", 1, Constants::MAX_STARS},
    {"ArenaTwoItemData", "Group", 1},
    {"ArenaTwoItemData", "ItemStarRate", 1, Constants::MAX_STARS},
    {"ArenaTwoItemData", "ItemLevel", 1, Constants::MAX_EQUIPMENT_ITEM_ENHANCE_LEVEL},
    {"arena_defines", "ResetCash", 1},
    {"arena_victory_reward", "score honor", 1},
    {"arena_rewards", "ArenaGradePercentMax", 0, 100},
    {"GuildWarRewardData", "GuildWarPercentMax", 0, 100},
    {"GuildContributionRankRewardData", "GuildContributionPercentMax", 0, 100},
    {"WorldBossRewardData", "PercentMax", 0, 100},
    {"GuildEXPData", "GuildPlayerMaxCount BuffLevel RewardLevel", 1},
    {"GuildContributionBuffData", "GuildBuffValue0#", 0, 100},
    {"GuildCheckRewardData", "RewardClassId CheckOn", 1},
    {"GuildMarkData", "GuildMarkID", 1},
};

// In each row, the numbers must not decrease from the first column to the last: better gear has better stats.
const Needs growing[] = {
    {"heroitemstat", "1StarMin 2StarMin 3StarMin 4StarMin 5StarMin 6StarMin"},
    {"heroitemstat", "1StarMax 2StarMax 3StarMax 4StarMax 5StarMax 6StarMax"},
    {"herorunestat", "NORMALMin MAGICMin RAREMin HEROICMin LEGENDMin"},
    {"herorunestat", "NORMALMax MAGICMax RAREMax HEROICMax LEGENDMax"},
    {"grinder_stat", "RAREMin HEROICMin LEGENDMin"},
    {"grinder_stat", "RAREMax HEROICMax LEGENDMax"},
};

// Where a range must begin: anywhere, one above the end of the previous range, or exactly at that end.
enum Next { Anywhere, OneHigher, Touching };
// Columns with the lowest and the highest number of a range. Each value of the column `group` has ranges of its own.
struct Range {
    const char *table, *least, *most;
    Next next = Anywhere;
    const char* group = "";
};
const Range ranges[] = {
    {"worlddropdata", "RewardMinValue", "RewardMaxValue"},
    {"grinder_stat", "RAREMin", "RAREMax"},
    {"grinder_stat", "HEROICMin", "HEROICMax"},
    {"grinder_stat", "LEGENDMin", "LEGENDMax"},
    {"hero_table", "SoulStoneMin", "SoulStoneMax"},
    {"star_level", "minLevel", "maxLevel", OneHigher},
    {"arena_rewards", "ArenaGradeRankMin", "ArenaGradeRankMax", OneHigher, "ArenaClass"},
    {"arena_rewards", "ArenaGradePercentMin", "ArenaGradePercentMax", Touching, "ArenaClass"},
    {"GuildWarRewardData", "GuildWarRankMin", "GuildWarRankMax", OneHigher, "GuildWarRewardType"},
    {"GuildWarRewardData", "GuildWarPercentMin", "GuildWarPercentMax", OneHigher, "GuildWarRewardType"},
    {"GuildContributionRankRewardData", "GuildContributionRankMin", "GuildContributionRankMax", OneHigher},
    {"GuildContributionRankRewardData", "GuildContributionPercentMin", "GuildContributionPercentMax", OneHigher},
    {"GuildContributionRewardData", "TotalConrtibutionExcess", "TotalConrtibutionUnder", OneHigher},
    {"WorldBossRewardData", "RankMin", "RankMax", OneHigher},
    {"WorldBossRewardData", "PercentMin", "PercentMax", OneHigher},
};

// Columns that number the rows without gaps, beginning with `first` or `orFirst`. Rows that differ in the columns
// `within` are numbered separately.
struct Series {
    const char *table, *column;
    std::vector<const char*> within;
    // To move the start, set both numbers: with 2 and 2 the victories must begin at 2, whereas
    // `first` = 2 alone would still accept a series that begins at 1. With 1 and 0, a series of
    // stages may begin at either.
    double first = 1, orFirst = 1;
};
const Series series[] = {
    {"userExpDataProto", "Level", {}},
    {"star_level", "star", {}},
    {"hero_sellprice", "star", {}},
    {"hero_fusion_exp_table", "level", {}},
    {"heroLevelStateData", "level", {}},
    {"heroitemlevel", "Level", {"StarRate", "Grade"}},
    {"herorunelevel", "Level", {"Grade"}},
    {"heroitembuild", "Level", {"Grade"}},
    {"herorunebuild", "Level", {"Grade"}},
    {"heroitemexchange", "Star", {}},
    {"max_level_reward", "starrate", {}},
    {"SoulStoneProduct", "Grade", {}},
    {"HeroTranscendenceData", "Transcendence", {"Vnum"}},
    {"SlotsData", "OpenCounter", {"Slot_type"}},
    {"BossPatternData", "No", {"ID"}},
    {"world_dungeon_proto", "stage", {"world_type", "act", "difficulty"}, 1, 0},
    {"chapter_reward", "county", {"difficulty", "act"}},
    {"AttendanceRewards", "progression", {"book_id"}},
    {"shopattendancedata", "day", {"productType"}},
    {"ArenaTwoHeroData", "PartySlot", {"Group"}},
    {"arena_victory_reward", "victories", {"grade"}, 2, 2},
    {"GuildEXPData", "GuildLevel", {}},
    {"GuildContributionBuffData", "BuffClassId", {}},
};

// Columns with the first and the last day on which a row applies.
struct Period {
    const char *table, *first, *last;
};
const Period periods[] = {
    {"shopproductdata", "opendate", "closedate"},
    {"ShopCostumeData", "OpenDate", "CloseDate"},
    {"world_dungeon_proto", "open_date", "close_date"},
};

// Columns with the experience that leads to the next level. It must be above 0, except at the highest level.
struct Experience {
    const char *table, *column, *level;
    std::vector<const char*> within; // each combination of these columns has its own levels
};
// Without StarRate and Grade here, only the highest level of the whole table would be excused, and
// the last level of a group that ends earlier would be reported.
const Experience experiences[] = {
    {"userExpDataProto", "NeedExp", "Level", {}},
    {"GuildEXPData", "GuildEXP", "GuildLevel", {}},
    {"heroitemlevel", "NextEXP", "Level", {"StarRate", "Grade"}},
    {"herorunelevel", "NextEXP", "Level", {"Grade"}},
};

// Columns whose numbers may be below 0.
const Needs signedNumbers[] = {
    {"heroLevelStateData", "AttackLevelState DefenseLevelState HealthLevelState"},
    {"mob_table", "Monster_#_Scale"},
    {"scenario_new", "SubValue0#"},
};

// Gives three kinds of answer: 0 for an empty cell, the number, or nullopt for other text. Callers
// choose what unreadable text counts as: value_or(0) treats it like an empty cell, value_or(1)
// lets it pass a test for more than 0.
std::optional<double> numberIn(const Sheet& sheet, int row, std::string_view column) {
    const std::string_view text = sheet.GetData(row, column);
    return text.empty() ? 0 : tryDouble(text); // nullopt if it is no number, which is reported elsewhere
}

// Builds the key under which rows are grouped, for example "6 3" for a StarRate of 6 and a Grade
// of 3. Without columns, all rows get the same key and form one group.
std::string keyOf(const Sheet& sheet, int row, const std::vector<const char*>& columns) {
    std::vector<std::string> parts;
    for (const char* column : columns) parts.emplace_back(sheet.GetData(row, column));
    return joined(parts, " ");
}

} // namespace

// Takes the lists above one after another. Single cells are tested first, then the cells of one
// row against each other, then whole tables, whose rows are collected in sorted maps so that their
// order in the table does not matter.
void TableCheck::checkNumbers() {
    const auto eachCell = [&](const char* name, const char* patterns, auto look) {
        auto& sheet = table(name);
        for (auto& pattern : split(patterns, ' '))
            for (auto& column : columnsOf(sheet, pattern)) each(sheet, [&](int row) { look(sheet, row, column); });
    };
    for (auto& [name, columns] : needs)
        eachCell(name, columns, [&](const Sheet& sheet, int row, const std::string& column) {
            if (sheet.GetData(row, column).empty()) fault(sheet, row, column + " is empty");
        });
    for (auto& limit : limits)
        eachCell(limit.table, limit.columns, [&](const Sheet& sheet, int row, const std::string& column) {
            const auto number = numberIn(sheet, row, column);
            if (!number || (*number >= limit.least && *number <= limit.most)) return;
            const std::string_view text = sheet.GetData(row, column);
            // An empty Cost arrives here as 0, below its least of 1. The report then says that the
            // cell is empty, as "is less than 1" would show no number.
            if (text.empty()) return fault(sheet, row, column + " is empty");
            fault(sheet, row,
                  *number > limit.most ? format("{0} {1} is more than {2}", column, text, limit.most)
                                       : format("{0} {1} is less than {2}", column, text, limit.least));
        });
    for (auto& [name, columns] : growing) {
        auto& sheet = table(name);
        each(sheet, [&](int row) {
            double last = 0;
            std::string lastColumn;
            for (auto& column : split(columns, ' ')) {
                const double number = numberIn(sheet, row, column).value_or(0);
                // Empty, unreadable, zero and negative cells are gaps. They leave `last` alone, so
                // the next number is compared with the last one before the gap: in 5, empty, 4 the
                // 4 is reported against the 5.
                if (number <= 0) continue;
                if (number < last)
                    return fault(sheet, row, format("{0} {1} is more than {2} {3}", lastColumn, last, column, number));
                last = number;
                lastColumn = column;
            }
        });
    }
    for (auto& range : ranges) {
        auto& sheet = table(range.table);
        // Group -> first number of a range -> its last number and its row.
        std::map<std::string, std::map<double, std::pair<double, int>>> groups;
        each(sheet, [&](int row) {
            const auto least = numberIn(sheet, row, range.least), most = numberIn(sheet, row, range.most);
            // A row with 0 or nothing in both columns has no range and takes no part in the chain.
            // If only the lowest number is 0, the range counts, as in 0 to 10.
            if (!least || !most || (*least == 0 && *most == 0)) return;
            if (*least > *most)
                return fault(sheet, row,
                             format("{0} {1} is more than {2} {3}", range.least, *least, range.most, *most));
            // emplace() does not overwrite: the first row with this lowest number stays in the
            // map, and a later one in the same group is reported, unless ranges may begin
            // anywhere.
            if (!groups[std::string(sheet.GetData(row, range.group))].emplace(*least, std::pair(*most, row)).second &&
                range.next != Anywhere)
                fault(sheet, row, format("{0} {1} is already in the table", range.least, *least));
        });
        // The map hands out the ranges by their lowest number. A `before` of -1 means that no
        // range has come yet, so the first one of a group may begin at any number.
        for (auto& [group, all] : groups)
            for (double before = -1; auto& [least, end] : all) {
                // The comparison counts as 1 for OneHigher and as 0 for Touching: after a range
                // that ends at 10, the next must begin at 11 or at 10.
                if (range.next != Anywhere && before >= 0 && least != before + (range.next == OneHigher))
                    fault(sheet, end.second,
                          format("{0} {1} does not follow {2} {3}", range.least, least, range.most, before));
                // Goes on from the end of this range even after a fault, so one gap gives one
                // report: of 1 to 10, 15 to 20 and 21 to 30, only the second is reported.
                before = end.first;
            }
    }
    for (auto& [name, column, within, first, orFirst] : series) {
        auto& sheet = table(name);
        std::map<std::string, std::map<double, int>> groups;
        each(sheet, [&](int row) {
            const auto number = numberIn(sheet, row, column);
            const std::string key = keyOf(sheet, row, within);
            // The test of `number` comes first so that groups[key] makes a group only when a
            // number goes into it. The loop below relies on this when it reads rows.begin(). An
            // empty cell enters as 0.
            if (number && !groups[key].emplace(*number, row).second)
                fault(sheet, row, format("{0} {1} is already in the table", column, *number));
        });
        // `before` starts one below the expected first number. For stages, a lowest number of 0
        // equals `orFirst` and gives -1, so 0 is expected; any other lowest number gives 0, so 1
        // is expected.
        for (auto& [key, rows] : groups)
            for (double before = (rows.begin()->first == orFirst ? orFirst : first) - 1; auto& [number, row] : rows) {
                // In 1, 2, 5, 6 only the 5 is reported, with 3 as the missing number, since
                // `before` then moves on to 5.
                if (number != before + 1)
                    fault(sheet, row,
                          format("{0} {1} follows {2}: {3} is missing", column, number, before, before + 1));
                before = number;
            }
    }
    auto& stones = table("grinder_stat");
    each(stones, [&](int row) { needOneOf(stones, row, "Expression", {"INTEGER", "PERCENT"}); });
}

void TableCheck::checkPeriods() {
    for (auto& [name, first, last] : periods) {
        auto& sheet = table(name);
        each(sheet, [&](int row) {
            const auto from = DateTime::tryParse(sheet.GetData(row, first));
            const auto to = DateTime::tryParse(sheet.GetData(row, last));
            // Rows are judged only if both cells parse as dates. The end is compared with the date
            // of the beginning, without its time of day, so a row may begin and end on the same
            // day.
            if (from && to && *to < from->date())
                fault(sheet, row,
                      format("{0} {1} is before {2} {3}", last, sheet.GetData(row, last), first,
                             sheet.GetData(row, first)));
        });
    }
}

// Needs two passes for each table in `experiences`, because a row can be excused only when the
// highest level of its group is known.
void TableCheck::checkExperience() {
    const auto needSome = [&](const Sheet& sheet, int row, const std::string& column) {
        const std::string_view text = sheet.GetData(row, column);
        if (numberIn(sheet, row, column).value_or(1) > 0) return;
        fault(sheet, row, text.empty() ? column + " is empty" : format("{0} {1} is less than 1", column, text));
    };
    for (auto& [name, column, level, within] : experiences) {
        auto& sheet = table(name);
        std::map<std::string, double> highest;
        for (int row = 0; row < sheet.ROWS(); row++) {
            double& last = highest[keyOf(sheet, row, within)];
            last = std::max(last, numberIn(sheet, row, level).value_or(0));
        }
        each(sheet, [&](int row) {
            // With levels 1 to 15 in a group, only a row of level 15 may lack experience. A level
            // that cannot be read is nullopt, which differs from each number, so such a row needs
            // experience too.
            if (numberIn(sheet, row, level) != highest[keyOf(sheet, row, within)]) needSome(sheet, row, column);
        });
    }
    auto& heroes = table("hero_exp_table"); // a row for each level, a column for each star rank
    each(heroes, [&](int row) {
        // Row 0 is level 1, so `row + 1` is the level. If a star rank ends at level 30, row 28
        // (level 29) needs experience for it and row 29 does not.
        for (int star = 1; star <= Constants::MAX_STARS; star++)
            if (row + 1 < GameDataTable::Instance().GetStarMaxLevel(star, 0))
                needSome(heroes, row, format("star_rate_{0}", star));
    });
}

// Goes through all CSV tables in the content, not only those named in the lists above, so a new
// column that may hold negative numbers must be added to `signedNumbers`.
void TableCheck::checkSigns() {
    for (auto& file : content.paths()) {
        if (!file.starts_with("tables/") || !file.ends_with(".csv")) continue;
        auto& sheet = this->sheet(file);
        std::set<std::string> columns;
        // Columns whose subtitle begins with "#" are left out from the start. Here the sign is a
        // real character of the table, not the pattern for a digit.
        for (int i = 0; i < sheet.COLS(); i++)
            if (!sheet.GetSubtitle(i).starts_with('#')) columns.emplace(sheet.GetSubtitle(i));
        for (auto& [name, patterns] : signedNumbers)
            if (file == format("tables/{0}.csv", name))
                for (auto& pattern : split(patterns, ' '))
                    for (auto& column : columnsOf(sheet, pattern)) columns.erase(column);
        each(sheet, [&](int row) {
            for (auto& column : columns) {
                const std::string_view text = sheet.GetData(row, column);
                // The minus sign alone is not enough: "-" is no number and counts as 0, and "-0"
                // is not below 0. A cell for which isReported() holds gets no second report, so
                // the order of the checks matters.
                if (text.starts_with('-') && tryDouble(text).value_or(0) < 0 && !isReported(sheet, row, column))
                    fault(sheet, row, format("{0} {1} is less than 0", column, text));
            }
        });
    }
}

} // namespace game
