/*
 * Loads the grinding stones, the value ranges of their stats and the boxes that yield stones, and
 * answers questions about them. The three loaders fill separate tables, and the look-ups search
 * those by key or by set and grade. A box stores weights for grades and sets rather than stone
 * ids, so it goes back to the loaded stones through GameDataTable::Instance() to find the ids it
 * can yield. The stones must therefore be loaded before a box is asked for them.
 */
#include "client/data/Grinders.h"

#include <algorithm>

#include "client/data/GearName.h"
#include "client/data/Tables.h"
#include "engine/base/Random.h"
#include "engine/widgets/Localization.h"

namespace game {

// ---- Loading ----

void GameDataTable::Initialize_GrinderDatataTable() {
    announceLoad(__func__);
    eachRecord<CGrinder>(*needTable("grinder_data"), [&](auto stone, int row) {
        // Tested before adding, so that a repeated id stops the load with an error that names the
        // row.
        if (tables->GrinderDatas.contains(stone->id))
            throw DuplicateKeyError(format("[GameDataTable_GrinderData : data] Duplicates Id (row:{0})", row));
        tables->GrinderDatas.add(stone->id, stone);
    });
}

void GameDataTable::Initialize_GrinderStatusTaTable() {
    announceLoad(__func__);
    auto csv = needTable("grinder_stat");
    eachRecord<CGrinder_Stat>(*csv, [&](auto stat, int row) {
        // IsInterger is not among the FIELDS of CGrinder_Stat, so it is set here from the text of
        // the "Expression" column. Any text other than exactly "INTEGER" gives false.
        stat->IsInterger = csv->GetData(row, "Expression") == "INTEGER";
        if (tables->GrinderStatInfos.contains(stat->statType))
            throw DuplicateKeyError(format("[GameDataTable_GrinderData : stat] Duplicates StatType (row:{0})", row));
        tables->GrinderStatInfos.add(stat->statType, stat);
    });
}

void GameDataTable::Initialize_GrinderPerData() {
    announceLoad(__func__);
    eachRecord<CGrinderPerData>(*needTable("GrinderPerData"),
                                [&](auto box) { tables->GrinderPerDatas.add(box->id, box); });
}

// ---- Stones ----

Row<CGrinder> GameDataTable::GetGrinderInfo_Id(int id) const {
    if (auto* stone = tables->GrinderDatas.find(id)) return *stone;
    log::warning("[GrinderData]Key Not Find");
    return nullptr;
}

Row<CGrinder> GameDataTable::GetGrinderInfo_Typer(ITEM_SET setType, ITEM_GRADE grade) const {
    // The stones are keyed by id, so this search walks the table and returns the first stone that
    // has both the set and the grade.
    for (auto& [id, stone] : tables->GrinderDatas)
        if (stone->setType == setType && stone->grade == grade) return stone;
    log::warning("[GrinderData]grinder Not Find");
    return nullptr;
}

Rows<CGrinder> GameDataTable::GetGrinderDatas() const {
    if (tables->GrinderDatas.empty()) log::warning("[GrinderData]GrinderData No Data");
    return rowsOf(tables->GrinderDatas);
}

static const char* wordInIcon(ITEM_GRADE grade) {
    switch (grade) {
        case ITEM_GRADE::RARE: return "unique_";
        case ITEM_GRADE::HEROIC: return "hero_";
        case ITEM_GRADE::LEGEND: return "legend_";
        default: return "";
    }
}
static int numberInIcon(ITEM_SET set) {
    switch (set) {
        case ITEM_SET::SetATK: return 1;
        case ITEM_SET::SetHP: return 2;
        case ITEM_SET::SetRecovery: return 3;
        case ITEM_SET::SetSTUN: return 4;
        case ITEM_SET::SetIgnoreDef: return 5;
        case ITEM_SET::SetDEF: return 6;
        case ITEM_SET::SetCriRate: return 7;
        case ITEM_SET::SetCriDmg: return 8;
        case ITEM_SET::SetProperty: return 9;
        case ITEM_SET::SetAtkSpeed: return 10;
        default: return 0;
    }
}

std::optional<std::string> GameDataTable::GetGrinderIconPath(int id) const {
    // This test comes before the one for id 0, so even the random icon is unavailable while the
    // table is empty.
    if (tables->GrinderDatas.empty()) {
        log::warning("[GrinderData]GrinderData No Data");
        return std::nullopt;
    }
    if (id == 0) return "Grinder/Stone_random";
    auto* stone = tables->GrinderDatas.find(id);
    if (!stone) {
        log::warning("[GrinderData]GrinderId no Data");
        return std::nullopt;
    }
    // D2 pads the set number to two digits: a RARE stone of SetHP gives "Grinder/stone_unique_02".
    // A grade without a word adds nothing, and a set without a number gives "00".
    return format("Grinder/stone_{0}{1:D2}", wordInIcon((*stone)->grade), numberInIcon((*stone)->setType));
}

std::optional<std::string> GameDataTable::GrinderName_Id(int id) const {
    auto stone = GetGrinderInfo_Id(id);
    if (!stone) return std::nullopt;
    return gearName(stone->setType, localized("Text_Grinder"), stone->grade);
}

// ---- Grinding ----

Row<CGrinder_Stat> GameDataTable::GetGrinderStatInfo_type(ITEM_STAT type) const {
    if (auto* stat = tables->GrinderStatInfos.find(type)) return *stat;
    log::warning("[GrinderStatInfos]Key Not Find");
    return nullptr;
}

// Draws a new value on each call, so a caller that shows the result and uses it later must keep
// it. A stat without a row, or a grade other than these three, gives 0.
int GameDataTable::GetGrindingValue(ITEM_STAT ItemStat, ITEM_GRADE GrinderGrade) const {
    auto stat = GetGrinderStatInfo_type(ItemStat);
    if (!stat) return 0;
    switch (GrinderGrade) {
        case ITEM_GRADE::RARE: return gameRandom().range(stat->RAREMin, stat->RAREMax);
        case ITEM_GRADE::HEROIC: return gameRandom().range(stat->HEROICMin, stat->HEROICMax);
        case ITEM_GRADE::LEGEND: return gameRandom().range(stat->LEGENDMin, stat->LEGENDMax);
        default: return 0;
    }
}

// ---- Boxes ----

Row<CGrinderPerData> GameDataTable::GetGrinderPerData(int id) const {
    if (auto* box = tables->GrinderPerDatas.find(id)) return *box;
    throw MissingKeyError(format("[GetGrinderPerData] Not found id = {0}", id));
}

// Turns 0, 1 and 2 into RARE and the two grades that follow it in ITEM_GRADE. The weights in
// GetGrinderIDs stand in the same order, so the two must change together.
ITEM_GRADE CGrinderPerData::GetGrade(int indx) const {
    return indx >= 0 && indx < 3 ? static_cast<ITEM_GRADE>(static_cast<int>(ITEM_GRADE::RARE) + indx)
                                 : ITEM_GRADE::NONE;
}
ITEM_SET CGrinderPerData::GetSet(int indx) const {
    return indx >= 0 && indx < 10 ? static_cast<ITEM_SET>(static_cast<int>(ITEM_SET::SetATK) + indx) : ITEM_SET::NONE;
}
// Returns 0 if no stone matches. An index out of range becomes NONE and goes through the same
// search.
int CGrinderPerData::GetGrinderId(int SetIdx, int GradeIdx) const {
    auto stone = GameDataTable::Instance().GetGrinderInfo_Typer(GetSet(SetIdx), GetGrade(GradeIdx));
    return stone ? stone->id : 0;
}

std::vector<int> CGrinderPerData::GetGrinderIDs() const {
    const int grades[] = {RAREPerValue, HEROICPerValue, LEGENDPerValue};
    std::vector<int> ids;
    for (int grade = 0; grade < 3; grade++)
        for (ITEM_SET set : GetSets()) {
            // A grade with weight 0 is skipped without a search. The set is turned into its
            // distance from SetATK because GetGrinderId expects an index, which GetSet turns back
            // into the set.
            const int id =
                grades[grade] > 0 ? GetGrinderId(static_cast<int>(set) - static_cast<int>(ITEM_SET::SetATK), grade) : 0;
            if (id != 0) ids.push_back(id);
        }
    // The loops collect ids by grade and then by set; sorting gives callers ascending ids instead.
    std::sort(ids.begin(), ids.end());
    return ids;
}

int CGrinderPerData::WeightOf(const CGrinder& stone) const {
    const int grade = stone.grade == ITEM_GRADE::RARE     ? RAREPerValue
                      : stone.grade == ITEM_GRADE::HEROIC ? HEROICPerValue
                      : stone.grade == ITEM_GRADE::LEGEND ? LEGENDPerValue
                                                          : 0;
    // The weights multiply: a grade weight of 20 and a set weight of 3 give 60. If either is 0,
    // the stone has no weight at all.
    return grade * SetWeights::WeightOf(stone.setType);
}

RECORD(CGrinder) { FIELDS(id, setType, grade, GrinderGold, buyGold, sellGold); }
RECORD(CGrinder_Stat) {
    FIELDS(statType, SWORD, PLATE, ROBE, EARRING, NECKLACE, RING, RAREMin, RAREMax, HEROICMin, HEROICMax, LEGENDMin,
           LEGENDMax);
}
RECORD_FROM(CGrinderPerData, SetWeights) { FIELDS(id, RAREPerValue, HEROICPerValue, LEGENDPerValue); }

} // namespace game
