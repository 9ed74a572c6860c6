#include "client/data/Runes.h"

#include <algorithm>

#include "client/data/Tables.h"
#include "engine/base/Text.h"

namespace game {

// ---- Loading ----

static void readBuildRules(const CSVReader& csv, Tables& tables) {
    eachRow(csv, [&](int row) {
        auto change = [&](std::string_view column) { return csv.GetDataEnum<RUNE_ENHANCEMENT_TYPE>(row, column); };
        auto rule = make<CRuneBuildData>();
        rule->Grade = csv.GetDataEnum<RUNE_GRADE>(row, "Grade");
        rule->Level = csv.GetDataInt(row, "Level");
        rule->Main = change("Main");
        rule->Option1 = change("Option1");
        rule->Option2 = change("Option2");
        rule->Option3 = change("Option3");
        rule->Option4 = change("Option4");
        rule->Option5 = change("Option5");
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
    eachRow(csv, [&](int row) {
        auto level = make<CRuneInfos>();
        level->Level = csv.GetDataInt(row, "Level");
        level->Grade = csv.GetDataEnum<RUNE_GRADE>(row, "Grade");
        level->NextEXP = csv.GetDataInt(row, "NextEXP");
        level->FusionEXP = csv.GetDataInt(row, "FusionEXP");
        level->BuildGold = csv.GetDataInt(row, "BuildGold");
        level->PromotionGold = csv.GetDataInt(row, "PromotionGold");
        level->PromotionSoulCoin = csv.GetDataInt(row, "PromotionSoulCoin");
        level->BuyGold = csv.GetDataInt(row, "BuyGold");
        level->SellGold = csv.GetDataInt(row, "SellGold");
        level->LiftSoulCoin = csv.GetDataInt(row, "LiftSoulCoin");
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
    auto csv = needTable("runeperdata");
    eachRow(*csv, [&](int row) {
        auto weight = [&](std::string_view column) { return csv->GetDataInt(row, column); };
        auto box = make<CRunePerData>();
        box->id = weight("id");
        box->NORMALPerValue = weight("NORMALPerValue");
        box->MAGICPerValue = weight("MAGICPerValue");
        box->RAREPerValue = weight("RAREPerValue");
        box->HEROICPerValue = weight("HEROICPerValue");
        box->LEGENDPerValue = weight("LEGENDPerValue");
        box->Rune1PerValue = weight("Rune1Value");
        box->Rune2PerValue = weight("Rune2Value");
        box->Rune3PerValue = weight("Rune3Value");
        box->Rune4PerValue = weight("Rune4Value");
        box->Rune5PerValue = weight("Rune5Value");
        box->Rune6PerValue = weight("Rune6Value");
        box->Rune7PerValue = weight("Rune7Value");
        box->Rune8PerValue = weight("Rune8Value");
        box->Rune9PerValue = weight("Rune9Value");
        box->Rune10PerValue = weight("Rune10Value");
        tables->runePerDatas.add(box->id, box);
    });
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

} // namespace game
