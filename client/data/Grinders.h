#pragma once

#include <vector>

#include "client/data/Enumerations.h"

namespace game {

// A stone that strengthens the options of an item.
struct CGrinder {
    int id = 0;
    ITEM_SET setType{};
    ITEM_GRADE grade{};
    int GrinderGold = 0; // the price of its use
    int buyGold = 0;
    int sellGold = 0;
};

// What grinding adds to a stat, by the grade of the stone.
struct CGrinder_Stat {
    ITEM_STAT statType{};
    bool SWORD = false, PLATE = false, ROBE = false, EARRING = false, NECKLACE = false, RING = false;
    bool IsInterger = false;
    int RAREMin = 0, RAREMax = 0;
    int HEROICMin = 0, HEROICMax = 0;
    int LEGENDMin = 0, LEGENDMax = 0;
};

// The chances of a box of grinders. What has no positive weight never comes.
struct CGrinderPerData {
    int id = 0;
    int RAREPerValue = 0, HEROICPerValue = 0, LEGENDPerValue = 0;
    int ATKPerValue = 0, DEFPerValue = 0, HPPerValue = 0, CriRatePerValue = 0, CriDmgPerValue = 0, RecoveryPerValue = 0,
        IgnoreDefPerValue = 0, STUNPerValue = 0, AtkSpeedPerValue = 0, PropertyPerValue = 0;

    ITEM_GRADE GetGrade(int indx) const; // of the grade weights, from 0
    ITEM_SET GetSet(int indx) const;     // of the set weights, from 0
    int GetGrinderId(int SetIdx, int GradeIdx) const;
    std::vector<int> GetGrinderIDs() const; // all that it may give, ascending
};

} // namespace game
