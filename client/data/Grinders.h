#pragma once

#include <vector>

#include "client/data/SetWeights.h"

namespace game {

// A stone that raises an option of an item.
struct CGrinder {
    int id = 0;
    ITEM_SET setType{};
    ITEM_GRADE grade{};
    int GrinderGold = 0; // price of grinding with it
    int buyGold = 0;
    int sellGold = 0;
};

// The range that grinding adds to a stat, by the grade of the stone.
struct CGrinder_Stat {
    ITEM_STAT statType{};
    bool SWORD = false, PLATE = false, ROBE = false, EARRING = false, NECKLACE = false, RING = false;
    bool IsInterger = false;
    int RAREMin = 0, RAREMax = 0;
    int HEROICMin = 0, HEROICMax = 0;
    int LEGENDMin = 0, LEGENDMax = 0;
};

// The weights of a grinder box. Grades and sets without a positive weight never drop.
struct CGrinderPerData : SetWeights {
    int id = 0;
    int RAREPerValue = 0, HEROICPerValue = 0, LEGENDPerValue = 0;

    ITEM_GRADE GetGrade(int indx) const; // of a grade weight, from 0
    ITEM_SET GetSet(int indx) const;     // of a set weight, from 0
    int GetGrinderId(int SetIdx, int GradeIdx) const;
    std::vector<int> GetGrinderIDs() const; // all possible stones, ascending
    int WeightOf(const CGrinder& stone) const;
};

} // namespace game
