#pragma once

#include <string>
#include <vector>

#include "client/data/Enumerations.h"

namespace game {

// How the stats of a rune change when it reaches a level.
struct CRuneBuildData {
    RUNE_GRADE Grade{};
    int Level = 0;
    RUNE_ENHANCEMENT_TYPE Main{};
    RUNE_ENHANCEMENT_TYPE Option1{}, Option2{}, Option3{}, Option4{}, Option5{};

    static std::string GetKeyString(RUNE_GRADE grade, int level); // for example RARE_2
    std::string GetKey() const { return GetKeyString(Grade, Level); }
};

// Experience and prices of runes of one grade and level.
struct CRuneInfos {
    int Level = 0;
    RUNE_GRADE Grade{};
    int NextEXP = 0;   // experience to the next level
    int FusionEXP = 0; // experience that the rune gives as material
    int BuildGold = 0; // gold for each rune that is consumed to improve this one
    int PromotionGold = 0;
    int PromotionSoulCoin = 0;
    int BuyGold = 0;
    int SellGold = 0;
    int LiftSoulCoin = 0; // price of taking the rune off a hero

    static std::string GetKeyString(int level, RUNE_GRADE grade); // for example 2_RARE
    std::string GetKey() const { return GetKeyString(Level, Grade); }
};

// A rune stat: the runes that can have it, its format and its range by grade.
struct CRuneStatInfo {
    RUNE_STAT StatType{};
    RUNE_EXPRESSION Expression{};
    std::vector<RUNE_TYPE> availType;
    std::vector<float> minValuesForGrade; // the first one is for NORMAL
    std::vector<float> maxValuesForGrade;

    // For a main stat, Lowest is the initial value, and Highest is the increase per level.
    int Lowest(RUNE_GRADE grade) const;
    int Highest(RUNE_GRADE grade) const;
};

// The weights of a rune box. Grades and types without a positive weight never drop.
struct CRunePerData {
    int id = 0;
    int NORMALPerValue = 0, MAGICPerValue = 0, RAREPerValue = 0, HEROICPerValue = 0, LEGENDPerValue = 0;
    int Rune1PerValue = 0, Rune2PerValue = 0, Rune3PerValue = 0, Rune4PerValue = 0, Rune5PerValue = 0,
        Rune6PerValue = 0, Rune7PerValue = 0, Rune8PerValue = 0, Rune9PerValue = 0, Rune10PerValue = 0;

    RUNE_GRADE GetMinGrade() const;
    RUNE_GRADE GetMaxGrade() const;
    bool IsOnlySpecialRune() const;
    std::vector<RUNE_TYPE> GetTypes() const; // all types that the box can contain
};

} // namespace game
