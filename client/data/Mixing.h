#pragma once

#include <string>
#include <vector>

#include "client/data/Enumerations.h"
#include "engine/base/OrderedMap.h"

namespace game {

class CharacterInformation;

// The requirements for one material hero of a recipe.
struct CHeroMixMaterial {
    // Which heroes fit. ID: this form of a hero or a later one. KIND: all forms of a hero. ALL: everybody. ALL_1:
    // whoever is awakened. ALL_2: whoever is awakened twice.
    MEMBER_ENUM(HeroType, ID, KIND, ALL, ALL_1, ALL_2)
    MEMBER_ENUM(StarType, GROW, BIRTH) // the star rank that counts: the present or the initial one

    // What a hero has more than required. bMatchBaseVnum: he is a form of the hero with the number `index`.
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
    std::string TextKey() const; // key of the text that describes the material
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

// A hero whom the player can choose with an invitation.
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
