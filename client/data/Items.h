#pragma once

#include <string>
#include <vector>

#include "client/data/SetWeights.h"

namespace game {

// How the stats of an item change when it reaches a level.
struct CItemBuildData {
    ITEM_GRADE Grade{};
    int Level = 0;
    ITEM_ENHANCEMENT_TYPE Main{};
    ITEM_ENHANCEMENT_TYPE Option1{}, Option2{}, Option3{}, Option4{};

    static std::string GetKeyString(ITEM_GRADE grade, int level);
    std::string GetKey() const { return GetKeyString(Grade, Level); }
};

// Experience and prices of an item, by level, star rate and grade.
struct CItemInfos {
    int Level = 0;
    int StarRate = 0;
    ITEM_GRADE Grade{};
    int NextEXP = 0;   // experience to the next level
    int FusionEXP = 0; // experience that the item gives as material
    int BuildGold = 0; // gold for each item that is consumed to improve this one
    int SellGold = 0;
    int LiftGold = 0; // price of taking the item off a hero

    static std::string GetKeyString(int level, int starRate, ITEM_GRADE grade);
    std::string GetKey() const { return GetKeyString(Level, StarRate, Grade); }
};

// A stat that items can have. A main stat begins with minValuesForStar, and a level-up adds maxValuesForStar.
// Additional stats get a random value between the two.
struct CItemStatInfo {
    ITEM_STAT StatType{};
    ITEM_EXPRESSION Expression{};
    std::vector<ITEM_TYPE> availType;
    std::vector<float> minValuesForStar; // first entry: star rate 1
    std::vector<float> maxValuesForStar;
};

struct CItemSetInfo {
    ITEM_SET SetType{};
    bool UseType = false;
    int SetForm = 0; // number of worn items for one bonus
    float Value1 = 0;
    float Value2 = 0;
};

// Describes an item for a preview. Real items also have stats.
struct CItemDefine {
    int ID = 0;
    ITEM_TYPE ItemType{};
    ITEM_SET SetType{};
    int StarRate = 0;
    ITEM_GRADE Grade{};
};

// A box that contains one random item. The weights decide how likely each star rank, grade and set is.
struct CItemPerData : SetWeights {
    int id = 0;
    int StarPerVelue1 = 0, StarPerVelue2 = 0, StarPerVelue3 = 0, StarPerVelue4 = 0, StarPerVelue5 = 0,
        StarPerVelue6 = 0;
    int NORMALPerValue = 0, MAGICPerValue = 0, RAREPerValue = 0, HEROICPerValue = 0, LEGENDPerValue = 0;

    int GetMinStar() const;
    int GetMaxStar() const;
    int GetMinGrade() const;
    int GetMaxGrade() const;
    std::string GetItemMinStar() const; // "03" for three stars, as in icon names
    std::string GetItemMaxStar() const;
    std::string GetItemMinGrade() const;
    std::string GetItemMaxGrade() const;
};

// The price in crystals for new random options of an item.
struct HeroItemExchange {
    int Star = 0;
    int ExchangePay = 0;
    int ExchangeLock = 0; // additional crystals for each option that the player keeps
};

} // namespace game
