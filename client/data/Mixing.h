#pragma once

#include <string>
#include <vector>

#include "client/data/Enumerations.h"
#include "engine/base/OrderedMap.h"

namespace game {

class CharacterInformation;

// The requirements for one material hero of a recipe.
struct CHeroMixMaterial {
    // Which heroes are accepted. ID: hero number `index` and his later forms. KIND: heroes whose CHeroData::Kind is
    // `index`. ALL: any hero. ALL_1: any awakened hero. ALL_2: any hero who was awakened twice.
    MEMBER_ENUM(HeroType, ID, KIND, ALL, ALL_1, ALL_2)
    MEMBER_ENUM(StarType, GROW, BIRTH) // GROW: the hero's present star rank counts; BIRTH: his initial one

    // Which requirements an offered hero exceeds. bMatchBaseVnum: he is the required hero, in any form.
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

// A hero whom the player can get with a JOB_SCROLL or a SELECT_SCROLL.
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
