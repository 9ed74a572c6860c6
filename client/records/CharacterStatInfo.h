#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/core/Reference.h"

namespace engine {
class Texture;
}

namespace game {

// The battle stats of one unit.
struct CharacterStatInfo {
    int No = 0;     // hero number, see CHeroData::vnum
    int64_t Id = 0; // id of the hero; borrowed and guest heroes: the same as No; monsters: below 0
    std::string Description;
    PROPERTY_TYPE Type = PROPERTY_TYPE::None;
    JOB_TYPE Job = JOB_TYPE::None;
    int Kinship = 0;
    Ref<Texture> face;
    std::string prefab_path;
    std::string face_path;
    int LEVEL = 0; // starts again at 1 in each star rank
    int EXP = 0;
    std::string NAME; // a localisation key
    int STAR_RATE = 0;
    int TRANSCE = 0;
    int Cnum = 0;
    int ATK = 0;
    int DEF = 0;
    int HP = 0;
    int HPMaximum = 0;
    float CriRate = 0; // 0.15 is 15 %
    float CriDmgRate = 0;
    float AccuracyRate = 0; // points that are compared with the enemy's ResistRate, for example 20
    float ResistRate = 0;
    float AtkSpeed = 0;
    float MoveSpeed = 0;
    float RecoveryRate = 0;
    int AtkCount = 0;
    float AtkRange = 0;
    float ignoreDefRate = 0; // chance to ignore the enemy's defence, from item sets
    float stunRate = 0;
    float stunSeconds = 0;
    float addPropValue1 = 0;
    float decPropValue2 = 0;
    float firstSkillCoolTimeDownRate = 0; // 0.1: the skill's first cooldown in a battle is 10 % shorter
    float secondSkillCoolTimeDownRate = 0;
    float reflectionRate = 0; // share of the damage taken that also hits the attacker
    float bloodsuckingRate = 0; // share of the damage dealt that the unit gets back as health
    int AIPattern = 0;
    int PLACE_INDEX = 0;
    // Damage in this battle. Each amount is followed by the number of hits.
    int xdata = 0; // damage dealt by normal attacks
    int xdata_count = 0;
    int xdata_2 = 0; // damage dealt by skills
    int xdata2_count = 0;
    std::vector<int> xdata_sample; // damage of each of the first 30 normal hits
    int xdata_3 = 0; // damage taken from normal attacks
    int xdata3_count = 0;
    int xdata_4 = 0; // damage taken from skills
    int xdata4_count = 0;
    bool bRevive = false;
    bool scenarioHero = false;
    bool friendHero = false;
    int64_t OwenrReportID = 0;
    int partyIndex = 0;
};

// Rates are in percent.
struct CharacterSpecialRuneStatInfo {
    int SkillLevelUp = 0;
    float CoolTimeDownRate1 = 0;
    float CoolTimeDownRate2 = 0;
    float ReflectionRate = 0;
    float BloodsuckingRate = 0;
    float KeyDropRate = 0;
    float CashDropRate = 0;
    float ItemUpgradeRate = 0;
};

} // namespace game
