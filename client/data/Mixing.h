#pragma once

#include <string>
#include <vector>

#include "client/data/Enumerations.h"
#include "engine/base/OrderedMap.h"

namespace game {

class CharacterInformation;

// The requirements for one material hero of a recipe.
struct CHeroMixMaterial {
    // Which heroes are accepted. ID and KIND: heroes with the number or the CHeroData::Kind in the member `index`.
    // ALL_1 and ALL_2: heroes with at least one or two awakenings.
    MEMBER_ENUM(HeroType, ID, KIND, ALL, ALL_1, ALL_2)
    MEMBER_ENUM(StarType, GROW, BIRTH) // GROW: the hero's present star rank counts; BIRTH: his initial one

    // Which requirements a hero exceeds.
    struct MATCH_INFO {
        bool bOverAwaken = false;
        bool bOverTrans = false;
        bool bOverStar = false;
        bool bOverLevel = false;
        bool bOverSkillLevel0 = false;
        bool bOverSkillLevel1 = false;
        bool bMatchBaseVnum = false; // the hero is the required one, but may lack awakenings
    };

    HeroType type{};
    std::string index;
    StarType starType{};
    int star = 0;
    std::string levelStr; // required level, or "MAX" for the highest level of the star rank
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
