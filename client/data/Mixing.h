#pragma once

#include <string>
#include <vector>

#include "client/data/Enumerations.h"
#include "engine/base/OrderedMap.h"

namespace game {

class CharacterInformation;

// What a recipe asks of one of its heroes.
struct CHeroMixMaterial {
    MEMBER_ENUM(HeroType, ID, KIND, ALL, ALL_1, ALL_2) // a family, a kind, any; awakened at least once, or twice
    MEMBER_ENUM(StarType, GROW, BIRTH)                 // the star rank that it has, or that its kind starts with

    // How far a hero exceeds what is asked.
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
    std::string index; // hero number, kind, or "ALL"
    StarType starType{};
    int star = 0;
    std::string levelStr; // inside the star rank, or "MAX"
    int firstSkill = 0;
    int secondSkill = 0;

    int Vnum() const;
    int LEVEL() const;
    bool MATCH(const Shared<CharacterInformation>& ci, MATCH_INFO& info) const;
};

// A recipe: up to five heroes become a new one.
struct CHeroMixData {
    int id = 0;
    int mixGold = 0;
    std::string mixHeroVnum; // the new hero, or "GATCHA" for any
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
