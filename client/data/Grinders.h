#pragma once

#include <vector>

#include "client/data/SetWeights.h"

namespace game {

// A whetstone, which raises an option of an item: one of the stats beside its main stat.
struct CGrinder {
    int id = 0;
    ITEM_SET setType{};
    ITEM_GRADE grade{};
    int GrinderGold = 0; // price of using the stone
    int buyGold = 0;
    int sellGold = 0;
};

// What grinding adds to a stat: a random value from Min to below Max, by the grade of the stone.
struct CGrinder_Stat {
    ITEM_STAT statType{};
    bool SWORD = false, PLATE = false, ROBE = false, EARRING = false, NECKLACE = false, RING = false;
    bool IsInterger = false;
    int RAREMin = 0, RAREMax = 0;
    int HEROICMin = 0, HEROICMax = 0;
    int LEGENDMin = 0, LEGENDMax = 0;
};

// A box from which a random whetstone is drawn, with the weights of grades and sets. Weight 0: never drawn.
struct CGrinderPerData : SetWeights {
    int id = 0;
    int RAREPerValue = 0, HEROICPerValue = 0, LEGENDPerValue = 0;

    ITEM_GRADE GetGrade(int indx) const; // 0: RARE, 1: HEROIC, 2: LEGEND
    ITEM_SET GetSet(int indx) const;     // 0: SetATK, and so on in the order of ITEM_SET
    int GetGrinderId(int SetIdx, int GradeIdx) const;
    std::vector<int> GetGrinderIDs() const; // all whetstones that can be drawn, ascending
    int WeightOf(const CGrinder& stone) const;
};

} // namespace game
