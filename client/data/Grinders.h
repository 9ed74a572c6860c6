#pragma once

#include <vector>

#include "client/data/SetWeights.h"

namespace game {

// A grinder is a whetstone that improves one of an item's additional stats.
struct CGrinder {
    int id = 0;
    ITEM_SET setType{};
    ITEM_GRADE grade{};
    int GrinderGold = 0; // price of using the grinder
    int buyGold = 0;
    int sellGold = 0;
};

// How much a grinder improves a stat. The amount is random, for example from RAREMin to RAREMax - 1 for a RARE grinder.
struct CGrinder_Stat {
    ITEM_STAT statType{};
    bool SWORD = false, PLATE = false, ROBE = false, EARRING = false, NECKLACE = false, RING = false;
    bool IsInterger = false;
    int RAREMin = 0, RAREMax = 0;
    int HEROICMin = 0, HEROICMax = 0;
    int LEGENDMin = 0, LEGENDMax = 0;
};

// A box that contains one random grinder. The weights decide how likely each grade and each set is.
struct CGrinderPerData : SetWeights {
    int id = 0;
    int RAREPerValue = 0, HEROICPerValue = 0, LEGENDPerValue = 0;

    ITEM_GRADE GetGrade(int indx) const; // 0: RARE, 1: HEROIC, 2: LEGEND
    ITEM_SET GetSet(int indx) const; // 0: SetATK, and so on in the order of ITEM_SET
    int GetGrinderId(int SetIdx, int GradeIdx) const;
    std::vector<int> GetGrinderIDs() const; // ids of all grinders that the box can contain, in ascending order
    int WeightOf(const CGrinder& stone) const;
};

} // namespace game
