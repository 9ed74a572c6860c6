/*
 * Loads the player levels into a map and answers look-ups from it, so Initialize_UserExpData has
 * to run first.
 */
#include "client/data/Levels.h"

#include <algorithm>

#include "client/data/Tables.h"

namespace game {

void GameDataTable::Initialize_UserExpData() {
    announceLoad(__func__);
    eachRecord<CUserExpData>(*needTable("userExpDataProto"),
                             [&](auto level) { tables->userExpData.add(level->Level, level); });
}

Row<CUserExpData> GameDataTable::GetUserExpData(int Level) const {
    if (auto* level = tables->userExpData.find(Level)) return *level;
    // A level outside the table is an error, so callers that step to a next level should compare
    // with GetUserMaxLevel.
    throw Error("[GetUserExpData] Level is not found : " + std::to_string(Level));
}

Rows<CUserExpData> GameDataTable::GetUserExpDataArr() const {
    Rows<CUserExpData> levels = rowsOf(tables->userExpData);
    // Sorted here, so that callers don't depend on the order of the map.
    std::sort(levels.begin(), levels.end(), [](auto& a, auto& b) { return a->Level < b->Level; });
    return levels;
}

int GameDataTable::GetUserMaxLevel() const {
    // An empty table gives level 1.
    int highest = 1;
    for (auto& [level, row] : tables->userExpData) highest = std::max(highest, level);
    return highest;
}

int GameDataTable::CompaerForLevel(const CUserExpData& a, const CUserExpData& b) {
    // Puts higher levels first, the reverse of GetUserExpDataArr.
    return a.Level > b.Level ? -1 : a.Level < b.Level ? 1 : 0;
}

bool CUserExpData::HasGift() const {
    // CASH at level 40 is no gift, CASH at level 41 is one, and another reward type counts at any
    // level.
    const bool isUsual = reward_0_type == REWARD_TYPE::CASH && Level <= lastPlainLevel;
    return reward_0_type != REWARD_TYPE::NONE && !isUsual;
}

RECORD(CUserExpData) { FIELDS(Level, NeedExp, MaxKeyValue, reward_0_type, reward_0_value_0, reward_0_value_1); }

} // namespace game
