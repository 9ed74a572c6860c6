/*
 * Reads the item tables into maps and answers questions about item levels, prices, stats, set
 * bonuses and boxes. The Initialize methods fill the maps and have to run before the look-ups.
 * Build rules and levels are stored under text keys, which GetKeyString composes both when loading
 * and when searching. Most look-ups of a single row throw on a missing key, while the exchange
 * prices fall back to 0. The RECORD blocks at the end tell eachRecord which columns fill which
 * fields.
 */
#include "client/data/Items.h"

#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/Tables.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"

namespace game {

// ---- Loading ----

static void readBuildRules(const CSVReader& csv, Tables& tables) {
    eachRecord<CItemBuildData>(csv, [&](auto rule, int row) {
        // Ends in a throw, so the checks below need no return after calling it, and one bad row
        // stops the loading.
        auto refuse = [&](const char* why) {
            throw Error(format("[GetItemBuildDatas] {0} (row:{1} grade:{2} level:{3}", why, row, enumText(rule->Grade),
                               rule->Level));
        };
        if (rule->Grade == ITEM_GRADE::NONE) refuse("Wrong grade type");
        // Tested before the row is added, so that a second rule for the same grade and level is
        // reported instead of competing with the first.
        if (tables.itemBuildDatas.contains(rule->GetKey())) refuse("Duplicates data");
        tables.itemBuildDatas.add(rule->GetKey(), rule);
    });
}

static void readLevels(const CSVReader& csv, Tables& tables) {
    eachRecord<CItemInfos>(csv, [&](auto level, int row) {
        if (tables.itemLevelInfos.contains(level->GetKey()))
            throw DuplicateKeyError(
                format("[GetItemInfoDatas] Duplicates data (row:{0} grade:{1} level:{2} star rate:{3}", row,
                       enumText(level->Grade), level->Level, level->StarRate));
        tables.itemLevelInfos.add(level->GetKey(), level);
    });
}

static void readStats(const CSVReader& csv, Tables& tables) {
    // Rows are read by hand here, because some column names are put together at run time and the
    // row decides which of two maps it goes to.
    eachRow(csv, [&](int row) {
        auto stat = make<CItemStatInfo>();
        stat->StatType = csv.GetDataEnum<ITEM_STAT>(row, "StatType");
        // Lower case makes "Main" and "main" equal for the comparisons below.
        std::string kind = lower(csv.GetData(row, "OptionType"));
        // The table has a yes/no column for each item type, named like the enumeration value. NONE
        // is no real type, so no column is read for it.
        for (ITEM_TYPE piece : enumValues<ITEM_TYPE>())
            if (piece != ITEM_TYPE::NONE && csv.GetDataBool(row, enumText(piece))) stat->availType.push_back(piece);
        stat->Expression = csv.GetDataEnum<ITEM_EXPRESSION>(row, "Expression");
        // Reads "1StarMin", "1StarMax", "2StarMin" and so on. Both lists get exactly
        // MAX_ITEM_STAT_LEVEL entries, with star rate 1 at index 0; GetItemValue relies on this
        // when it checks its range.
        for (int star = 1; star <= Constants::MAX_ITEM_STAT_LEVEL; star++) {
            stat->minValuesForStar.push_back(csv.GetDataFloat(row, std::to_string(star) + "StarMin"));
            stat->maxValuesForStar.push_back(csv.GetDataFloat(row, std::to_string(star) + "StarMax"));
        }
        // After this check, whatever isn't "main" must be "option", which the choice of the map
        // below depends on.
        if (kind != "main" && kind != "option")
            throw Error(format("[GetItemStatInfo] Wrong OptionType (row:{0})", row));
        auto& stats = kind == "main" ? tables.mainStatInfos : tables.optionStatInfos;
        // Duplicates are looked for within one map only, so a stat may appear once as a main stat
        // and once as an option.
        if (stats.contains(stat->StatType))
            throw DuplicateKeyError(format("[GetItemStatInfo] Duplicates StatType (row:{0})", row));
        stats.add(stat->StatType, stat);
    });
}

static void readSets(const CSVReader& csv, Tables& tables) {
    eachRecord<CItemSetInfo>(csv, [&](auto set, int row) {
        // Disabled sets leave before the other checks, so a wrong piece count or a repeated type
        // in such a row does no harm.
        if (!set->UseType) return;
        // GetItemSetCompletes divides by SetForm, so a zero must not get into the map. Such a row
        // is logged and dropped, and the other sets still load.
        if (set->SetForm < 1) {
            log::error("[GetItemSetInfo] {0} needs no pieces and is left out (row:{1})", enumText(set->SetType), row);
            return;
        }
        if (tables.itemSetInfos.contains(set->SetType))
            throw DuplicateKeyError(format("[GetItemSetInfo] Duplicates SetType (row:{0})", row));
        tables.itemSetInfos.add(set->SetType, set);
    });
}

void GameDataTable::Initialize_ItemDatas() {
    announceLoad(__func__);
    // All four tables are fetched before the first one is read, so a missing table throws while
    // the maps are still untouched.
    auto build = needTable("heroitembuild"), level = needTable("heroitemlevel");
    auto set = needTable("heroitemset"), stat = needTable("heroitemstat");
    readBuildRules(*build, *tables);
    readLevels(*level, *tables);
    readStats(*stat, *tables);
    readSets(*set, *tables);
}

void GameDataTable::Initialize_ItemPerData() {
    announceLoad(__func__);
    eachRecord<CItemPerData>(*needTable("itemperdata"), [&](auto box) { tables->itemPerDatas.add(box->id, box); });
}

void GameDataTable::Initialize_HeroItemExchange() {
    announceLoad(__func__);
    eachRecord<HeroItemExchange>(*needTable("heroitemexchange"),
                                 [&](auto price) { tables->heroItemExchange.add(price->Star, price); });
}

// ---- Levels and prices ----

std::string CItemBuildData::GetKeyString(ITEM_GRADE grade, int level) {
    // Stored rules are found by this text, so a change to its format has to stay in this one
    // function, which GetKey also uses.
    return enumText(grade) + "_" + std::to_string(level);
}
std::string CItemInfos::GetKeyString(int level, int starRate, ITEM_GRADE grade) {
    // The separators keep the numbers apart: level 1 with star rate 12 gives "1_12_" and level 11
    // with star rate 2 gives "11_2_", which would both begin with "112" without them.
    return std::to_string(level) + "_" + std::to_string(starRate) + "_" + enumText(grade);
}

Row<CItemBuildData> GameDataTable::GetItemBuildData(ITEM_GRADE grade, int Level) const {
    if (auto* rule = tables->itemBuildDatas.find(CItemBuildData::GetKeyString(grade, Level))) return *rule;
    throw MissingKeyError(
        format("[GetItemBuildData]Not found itembuilddatas(Grade:{0} Level:{1}", enumText(grade), Level));
}

Row<CItemInfos> GameDataTable::GetItemLevelInfo(int Level, int StarRate, ITEM_GRADE Grade) const {
    if (auto* level = tables->itemLevelInfos.find(CItemInfos::GetKeyString(Level, StarRate, Grade))) return *level;
    throw MissingKeyError(format("[GetItemMaxExp]item level info not found(Level:{0} Star:{1} Grade:{2}", Level,
                                 StarRate, enumText(Grade)));
}
int GameDataTable::GetItemMaxExp(int Level, int StarRate, ITEM_GRADE Grade) const {
    // An unknown combination throws in GetItemLevelInfo, so the result is never a substitute
    // value.
    return GetItemLevelInfo(Level, StarRate, Grade)->NextEXP;
}

int GameDataTable::GetItemExchangePay(int star) const {
    auto* price = tables->heroItemExchange.find(star);
    // A star rate without a row costs 0, so a caller can't tell it from a price of 0 in the table.
    return price ? (*price)->ExchangePay : 0;
}
int GameDataTable::GetItemExchangeLockPay(int star) const {
    auto* price = tables->heroItemExchange.find(star);
    return price ? (*price)->ExchangeLock : 0;
}

// ---- Stats ----

Row<CItemStatInfo> GameDataTable::GetItemStatInfo(ITEM_STAT itemStat, bool bOption) const {
    if (auto* stat = (bOption ? tables->optionStatInfos : tables->mainStatInfos).find(itemStat)) return *stat;
    throw MissingKeyError(format("[GetItemStatInfo]Error:{0} is not found.", enumText(itemStat)));
}

std::vector<ITEM_STAT> GameDataTable::GetAvailableItemStatInfo(ITEM_TYPE itemType, bool bOption) const {
    std::vector<ITEM_STAT> stats;
    // The result follows the order of the map, and is empty if no stat allows this item type.
    for (auto& [type, stat] : bOption ? tables->optionStatInfos : tables->mainStatInfos)
        if (std::find(stat->availType.begin(), stat->availType.end(), itemType) != stat->availType.end())
            stats.push_back(type);
    return stats;
}

// Returns a reference to the record that the tables own, so it is valid only as long as they keep
// that record.
static const CItemStatInfo& statOf(const Tables& tables, ITEM_STAT itemStat, bool bOption) {
    if (auto* stat = (bOption ? tables.optionStatInfos : tables.mainStatInfos).find(itemStat)) return **stat;
    throw MissingKeyError(format("[GetItemValue]Error:{0} is not found.", enumText(itemStat)));
}

float GameDataTable::GetItemValue(ITEM_STAT itemStat, int StarRate, int Level, bool bOption) const {
    auto& stat = statOf(*tables, itemStat, bOption);
    // Has to come before the subtraction below: a star rate of 0 would turn into a huge unsigned
    // index.
    if (StarRate < 1 || StarRate > Constants::MAX_ITEM_STAT_LEVEL)
        throw IndexError(format("[GetItemValue]Error StarRate is over : {0}", StarRate));
    auto star = static_cast<size_t>(StarRate - 1);
    // Level 1 gives the plain minimum, and each further level adds the second value. With 10 and
    // 2, level 5 gives 10 + 4 * 2 = 18.
    float value = stat.minValuesForStar[star] + static_cast<float>(Level - 1) * stat.maxValuesForStar[star];
    // A main stat gets an extra factor at exactly the highest enhancement level. It multiplies the
    // whole value, including the part from level 1.
    bool isComplete = !bOption && Level == Constants::MAX_EQUIPMENT_ITEM_ENHANCE_LEVEL;
    return isComplete ? value * Constants::MAX_LEVEL_ITEM_MAINMOREADD : value;
}

std::string GameDataTable::GetItemValueString(ITEM_STAT itemStat, int StarRate, int Level, bool bOption) const {
    float value = GetItemValue(itemStat, StarRate, Level, bOption);
    switch (statOf(*tables, itemStat, bOption).Expression) {
        case ITEM_EXPRESSION::INTEGER: return std::to_string(cutToInt(value));
        case ITEM_EXPRESSION::PERCENT: return format("{0}%", value);
        // An expression that is neither INTEGER nor PERCENT gives an empty text, here and in
        // GetItemValueString2.
        default: return {};
    }
}

// Formats a value that the caller already has; the stat is looked up only for its expression, but
// an unknown one still throws. N0 groups the digits, so 12500 becomes "12,500".
std::string GameDataTable::GetItemValueString2(ITEM_STAT itemStat, int value, bool bOption) const {
    switch (statOf(*tables, itemStat, bOption).Expression) {
        case ITEM_EXPRESSION::INTEGER: return format("{0:N0}", value);
        case ITEM_EXPRESSION::PERCENT: return std::to_string(value) + "%";
        default: return {};
    }
}

// ---- Sets ----

Row<CItemSetInfo> GameDataTable::GetItemSetInfo(ITEM_SET setType) const {
    if (auto* set = tables->itemSetInfos.find(setType)) return *set;
    throw MissingKeyError(format("[GetItemSetInfo]Not found itemSetInfos:{0}", enumText(setType)));
}

// Returns one entry per earned bonus, so a set can occur several times. The order is that of the
// enumeration, not that of the worn items.
Rows<CItemSetInfo> GameDataTable::GetItemSetCompletes(const std::vector<ITEM_SET>& itemSets) const {
    Rows<CItemSetInfo> earned;
    for (ITEM_SET type : enumValues<ITEM_SET>()) {
        // Items without a set, and sets that readSets left out, earn nothing.
        auto* set = type == ITEM_SET::NONE ? nullptr : tables->itemSetInfos.find(type);
        if (!set) continue;
        auto pieces = std::count(itemSets.begin(), itemSets.end(), type);
        // Only full groups count: five pieces of a set that needs two give 5 / 2 = 2 entries, and
        // the fifth piece has no effect.
        earned.insert(earned.end(), static_cast<size_t>(pieces / (*set)->SetForm), *set);
    }
    return earned;
}

// ---- Boxes ----

Row<CItemPerData> GameDataTable::GetItemPerData(int id) const {
    if (auto* box = tables->itemPerDatas.find(id)) return *box;
    throw MissingKeyError(format("[GetItemPerData] Not found id = {0}", id));
}
Rows<CItemPerData> GameDataTable::GetItemPerDatas() const { return rowsOf(tables->itemPerDatas); }

// The order carries the meaning: the weights run from one star to six, and lowestChance and
// highestChance receive only the list, without star numbers.
static std::vector<int> starWeights(const CItemPerData& box) {
    return {box.StarPerVelue1, box.StarPerVelue2, box.StarPerVelue3,
            box.StarPerVelue4, box.StarPerVelue5, box.StarPerVelue6};
}
// Runs from NORMAL up to LEGEND, for the same reason as starWeights.
static std::vector<int> gradeWeights(const CItemPerData& box) {
    return {box.NORMALPerValue, box.MAGICPerValue, box.RAREPerValue, box.HEROICPerValue, box.LEGENDPerValue};
}
int CItemPerData::GetMinStar() const { return lowestChance(starWeights(*this)); }
int CItemPerData::GetMaxStar() const { return highestChance(starWeights(*this)); }
int CItemPerData::GetMinGrade() const { return lowestChance(gradeWeights(*this)); }
int CItemPerData::GetMaxGrade() const { return highestChance(gradeWeights(*this)); }

// Puts a single zero in front, so 3 becomes "03". This gives two digits only for numbers below 10,
// which is enough for six star rates and five grades. Zero or less selects the fallback.
static std::string forIcon(int number, const char* otherwise) {
    return number > 0 ? "0" + std::to_string(number) : otherwise;
}
// Without a usable star number, the two star texts fall back to the ends of the full range, "01"
// and "06".
std::string CItemPerData::GetItemMinStar() const { return forIcon(GetMinStar(), "01"); }
std::string CItemPerData::GetItemMaxStar() const { return forIcon(GetMaxStar(), "06"); }
std::string CItemPerData::GetItemMinGrade() const { return forIcon(GetMinGrade(), "05"); }
std::string CItemPerData::GetItemMaxGrade() const { return forIcon(GetMaxGrade(), "05"); }

RECORD(CItemBuildData) { FIELDS(Grade, Level, Main, Option1, Option2, Option3, Option4); }
RECORD(CItemInfos) { FIELDS(Level, StarRate, Grade, NextEXP, FusionEXP, BuildGold, SellGold, LiftGold); }
RECORD(CItemDefine) { FIELDS(ID, ItemType, SetType, StarRate, Grade); }
RECORD(CItemSetInfo) { FIELDS(SetType, UseType, SetForm, Value1, Value2); }
// Names SetWeights as the base, so that the set columns are read along with the fields listed
// here.
RECORD_FROM(CItemPerData, SetWeights) {
    FIELDS(id, NORMALPerValue, MAGICPerValue, RAREPerValue, HEROICPerValue, LEGENDPerValue);
    // These column names begin with a digit, which a C++ member name can't do, so they are paired
    // with their members by hand instead of through FIELDS.
    to.field("1StarPerValue", &Self::StarPerVelue1);
    to.field("2StarPerValue", &Self::StarPerVelue2);
    to.field("3StarPerValue", &Self::StarPerVelue3);
    to.field("4StarPerValue", &Self::StarPerVelue4);
    to.field("5StarPerValue", &Self::StarPerVelue5);
    to.field("6StarPerValue", &Self::StarPerVelue6);
}
RECORD(HeroItemExchange) { FIELDS(Star, ExchangePay, ExchangeLock); }

} // namespace game
