#include "client/data/Runes.h"

#include <algorithm>

#include "client/data/Tables.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"

namespace game {

// ---- Loading ----

static void readBuildRules(const CSVReader& csv, Tables& tables) {
    eachRecord<CRuneBuildData>(csv, [&](auto rule, int row) {
        auto refuse = [&](const char* why) {
            throw Error(format("[GetRuneBuildDatas] {0} (row:{1} grade:{2} level:{3}", why, row, enumText(rule->Grade),
                               rule->Level));
        };
        if (rule->Grade == RUNE_GRADE::NONE) refuse("Wrong grade type");
        if (tables.runeBuildDatas.contains(rule->GetKey())) refuse("Duplicates data");
        tables.runeBuildDatas.add(rule->GetKey(), rule);
    });
}

static void readLevels(const CSVReader& csv, Tables& tables) {
    eachRecord<CRuneInfos>(csv, [&](auto level, int row) {
        if (tables.runeLevelInfos.contains(level->GetKey()))
            throw DuplicateKeyError(format("[GetRuneInfoDatas] Duplicates data (row:{0} grade:{1} level:{2}", row,
                                           enumText(level->Grade), level->Level));
        tables.runeLevelInfos.add(level->GetKey(), level);
    });
}

static void readStats(const CSVReader& csv, Tables& tables) {
    eachRow(csv, [&](int row) {
        auto stat = make<CRuneStatInfo>();
        stat->StatType = csv.GetDataEnum<RUNE_STAT>(row, "StatType");
        std::string kind = lower(csv.GetData(row, "OptionType"));
        for (RUNE_TYPE rune : enumValues<RUNE_TYPE>())
            if (rune != RUNE_TYPE::NONE && csv.GetDataBool(row, enumText(rune))) stat->availType.push_back(rune);
        stat->Expression = csv.GetDataEnum<RUNE_EXPRESSION>(row, "Expression");
        for (RUNE_GRADE grade : enumValues<RUNE_GRADE>()) {
            if (grade == RUNE_GRADE::NONE) continue;
            stat->minValuesForGrade.push_back(csv.GetDataFloat(row, enumText(grade) + "Min"));
            stat->maxValuesForGrade.push_back(csv.GetDataFloat(row, enumText(grade) + "Max"));
        }
        if (kind != "main" && kind != "option")
            throw Error(format("[GetRuneStatInfo] Wrong OptionType (row:{0})", row));
        auto& stats = kind == "main" ? tables.mainRuneStatInfos : tables.optionRuneStatInfos;
        if (stats.contains(stat->StatType))
            throw DuplicateKeyError(format("[GetRuneStatInfo] Duplicates StatType (row:{0})", row));
        stats.add(stat->StatType, stat);
    });
}

void GameDataTable::Initialize_RuneDatas() {
    announceLoad(__func__);
    auto build = needTable("herorunebuild"), level = needTable("herorunelevel"), stat = needTable("herorunestat");
    readBuildRules(*build, *tables);
    readLevels(*level, *tables);
    readStats(*stat, *tables);
}

void GameDataTable::Initialize_RunePerData() {
    announceLoad(__func__);
    eachRecord<CRunePerData>(*needTable("runeperdata"), [&](auto box) { tables->runePerDatas.add(box->id, box); });
}

// ---- Levels and prices ----

std::string CRuneBuildData::GetKeyString(RUNE_GRADE grade, int level) {
    return enumText(grade) + "_" + std::to_string(level);
}
std::string CRuneInfos::GetKeyString(int level, RUNE_GRADE grade) {
    return std::to_string(level) + "_" + enumText(grade);
}

Row<CRuneBuildData> GameDataTable::GetRuneBuildData(RUNE_GRADE grade, int level) const {
    if (auto* rule = tables->runeBuildDatas.find(CRuneBuildData::GetKeyString(grade, level))) return *rule;
    throw MissingKeyError(
        format("[GetRuneBuildData]rune build data not found(Level:{0} Grade:{1}", level, enumText(grade)));
}

Row<CRuneInfos> GameDataTable::GetRuneLevelInfo(RUNE_GRADE grade, int level) const {
    if (auto* info = tables->runeLevelInfos.find(CRuneInfos::GetKeyString(level, grade))) return *info;
    throw MissingKeyError(
        format("[GetRuneLevelInfo]rune level info not found(Level:{0} Grade:{1}", level, enumText(grade)));
}
int GameDataTable::GetRuneMaxExp(RUNE_GRADE grade, int level) const { return GetRuneLevelInfo(grade, level)->NextEXP; }

// ---- Stats ----

Row<CRuneStatInfo> GameDataTable::GetRuneStatInfo(RUNE_STAT runeStat, bool bOption) const {
    if (auto* stat = (bOption ? tables->optionRuneStatInfos : tables->mainRuneStatInfos).find(runeStat)) return *stat;
    throw MissingKeyError(format("[GetRuneStatInfo]Error:{0} is not found.", enumText(runeStat)));
}

static int valueFor(const std::vector<float>& values, RUNE_GRADE grade) {
    return cutToInt(values.at(static_cast<size_t>(grade) - 1));
}
int CRuneStatInfo::Lowest(RUNE_GRADE grade) const { return valueFor(minValuesForGrade, grade); }
int CRuneStatInfo::Highest(RUNE_GRADE grade) const { return valueFor(maxValuesForGrade, grade); }

std::vector<RUNE_STAT> GameDataTable::GetAvailableRuneStatInfo(RUNE_TYPE itemType, bool bOption) const {
    std::vector<RUNE_STAT> stats;
    for (auto& [type, stat] : bOption ? tables->optionRuneStatInfos : tables->mainRuneStatInfos)
        if (std::find(stat->availType.begin(), stat->availType.end(), itemType) != stat->availType.end())
            stats.push_back(type);
    return stats;
}

std::string GameDataTable::GetRuneValueString(RUNE_STAT runeStat, int value, bool bOption) const {
    switch (GetRuneStatInfo(runeStat, bOption)->Expression) {
        case RUNE_EXPRESSION::INTEGER: return std::to_string(value);
        case RUNE_EXPRESSION::PERCENT: return std::to_string(value) + "%";
        default: return {};
    }
}

// ---- Boxes ----

Row<CRunePerData> GameDataTable::GetRunePerData(int id) const {
    if (auto* box = tables->runePerDatas.find(id)) return *box;
    throw MissingKeyError(format("[GetRunePerData] Not found id = {0}", id));
}
Rows<CRunePerData> GameDataTable::GetRunePerDatas() const { return rowsOf(tables->runePerDatas); }

static std::vector<int> gradeWeights(const CRunePerData& box) {
    return {box.NORMALPerValue, box.MAGICPerValue, box.RAREPerValue, box.HEROICPerValue, box.LEGENDPerValue};
}
RUNE_GRADE CRunePerData::GetMinGrade() const { return static_cast<RUNE_GRADE>(lowestChance(gradeWeights(*this))); }
RUNE_GRADE CRunePerData::GetMaxGrade() const { return static_cast<RUNE_GRADE>(highestChance(gradeWeights(*this))); }
bool CRunePerData::IsOnlySpecialRune() const { return Rune1PerValue == 0 && Rune2PerValue == 0 && Rune3PerValue == 0; }
std::vector<RUNE_TYPE> CRunePerData::GetTypes() const {
    const int weights[] = {Rune1PerValue, Rune2PerValue, Rune3PerValue, Rune4PerValue, Rune5PerValue,
                           Rune6PerValue, Rune7PerValue, Rune8PerValue, Rune9PerValue, Rune10PerValue};
    std::vector<RUNE_TYPE> types;
    for (int type = static_cast<int>(RUNE_TYPE::Rune1); int weight : weights) {
        if (weight > 0) types.push_back(static_cast<RUNE_TYPE>(type));
        type++;
    }
    return types;
}

RECORD(CRuneBuildData) { FIELDS(Grade, Level, Main, Option1, Option2, Option3, Option4, Option5); }
RECORD(CRuneInfos) {
    FIELDS(Level, Grade, NextEXP, FusionEXP, BuildGold, PromotionGold, PromotionSoulCoin, BuyGold, SellGold,
           LiftSoulCoin);
}
RECORD(CRunePerData) {
    FIELDS(id, NORMALPerValue, MAGICPerValue, RAREPerValue, HEROICPerValue, LEGENDPerValue);
    to.field("Rune1Value", &Self::Rune1PerValue);
    to.field("Rune2Value", &Self::Rune2PerValue);
    to.field("Rune3Value", &Self::Rune3PerValue);
    to.field("Rune4Value", &Self::Rune4PerValue);
    to.field("Rune5Value", &Self::Rune5PerValue);
    to.field("Rune6Value", &Self::Rune6PerValue);
    to.field("Rune7Value", &Self::Rune7PerValue);
    to.field("Rune8Value", &Self::Rune8PerValue);
    to.field("Rune9Value", &Self::Rune9PerValue);
    to.field("Rune10Value", &Self::Rune10PerValue);
}

} // namespace game
