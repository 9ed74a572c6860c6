#pragma once

#include <string>
#include <vector>

#include "client/data/Enumerations.h"
#include "engine/base/OrderedMap.h"

namespace game {

class CharacterInformation;

// The requirements for one material hero of a recipe.
struct CHeroMixMaterial {
    MEMBER_ENUM(HeroType, ID, KIND, ALL, ALL_1, ALL_2) // family, kind, any, awakened once, awakened twice
    MEMBER_ENUM(StarType, GROW, BIRTH)                 // present or initial star rank

    // The ways in which a hero exceeds the requirements.
    struct MATCH_INFO {
        bool bOverAwaken = false;
        bool bOverTrans = false;
        bool bOverStar = false;
        bool bOverLevel = false;
        bool bOverSkillLevel0 = false;
        bool bOverSkillLevel1 = false;
        bool bMatchBaseVnum = false;
    };

    HeroType type{};
    std::string index; // hero number, kind or "ALL"
    StarType starType{};
    int star = 0;
    std::string levelStr; // level inside the star rank, or "MAX"
    int firstSkill = 0;
    int secondSkill = 0;

    int Vnum() const;
    std::string TextKey() const; // of what it asks for
    int LEVEL() const;
    bool MATCH(const Shared<CharacterInformation>& ci, MATCH_INFO& info) const;
};

// A recipe that turns up to five heroes into a new one.
struct CHeroMixData {
    int id = 0;
    int mixGold = 0;
    std::string mixHeroVnum; // the new hero, or "GATCHA" for a random one
    std::string mixHeroStar;
    int mixHeroLevel = 0;
    bool canOverlapMaterial = false;
    std::vector<CHeroMixMaterial> materialList;

    bool bSpecial() const { return mixHeroVnum == "GATCHA"; }
    int StarRate() const;
    int HeroVnum() const;
};

// A hero that a player may choose.
struct CSelectHeroData {
    int vnum = 0;
    GRADE Grade{};
    std::string Name;
    JOB_TYPE Job{};
    PROPERTY_TYPE Prop{};
    int StartStarRate = 0;
    bool Visible = false;
};

} // namespace game
