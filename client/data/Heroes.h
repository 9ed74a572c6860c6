#pragma once

#include <array>
#include <string>
#include <vector>

#include "client/data/CSVReader.h"
#include "client/data/Enumerations.h"

namespace game {

// A part of what an awakening costs.
struct CHeroAwakeData {
    REWARD_TYPE GemType{};
    int Grade = 0; // of the gems
    int Amount = 0;
};

// What a skill of a hero does at one level.
struct CHeroSkillLevelData {
    int vnum = 0;
    int Slot = 0; // active skills from 0, 101 the passive, 102 the leader skill
    int Level = 0;
    CSVRow Params; // names of fields of the skill, and their values as text
};

// A form of a hero, or a monster. Its number tells more: the last digit the form (3: transcended), the number without
// it the family; with the last two digits cleared it is the base form.
struct CHeroData {
    int vnum = 0;
    GRADE Grade{};
    std::string Name; // internal; a part of the names of models and faces
    int Kind = 0;     // shared by all forms
    int Kinship = 0;
    JOB_TYPE Job{};
    PROPERTY_TYPE Prop{};
    bool Appearance = false; // whether the form is in play
    int StartStarRate = 0;
    int SellGold = 0;
    bool SkillEnable = false;
    int Awaken = 0; // step of awakening: 0, 1, 2
    int SoulStoneMin = 0;   // price of the first copy,
    int SoulStoneDelta = 0; // more for each one owned,
    int SoulStoneMax = 0;   // up to this
    int AwakeDest = 0; // the next awakened form, 0 for none
    int AIPattern = 0; // of a boss, 0 for none
    int trans_to = 0;  // the transcended form, 0 for none
    int BaseATK = 0, BaseDEF = 0, BaseHP = 0; // at real level 31
    float BaseAtkSpeed = 0, BaseMoveSpeed = 0, BaseAtkRange = 0;
    int BaseAtkCount = 0;
    float BaseCriRate = 0, BaseCriDmgRate = 0, BaseAccuracyRate = 0, BaseResistRate = 0, BaseRecoveryRate = 0;
    std::vector<CHeroAwakeData> awakeDatas;
    std::vector<CHeroSkillLevelData> skillLevelData;

    std::string NAME() const; // key of the text
    std::string MODEL() const;
    std::string FACE() const;
    bool IS_AWAKE() const { return Awaken > 0; }
    bool IS_NAMED() const { return vnum >= 700000 && vnum <= 799999; }
};

// How a boss attacks: steps in their order.
struct CHeroAIData {
    struct SequenceData {
        int No = 0;
        CSVRow Params;
    };
    std::vector<SequenceData> Sequence;
};

// How the stats of a job grow.
struct CHeroStateData {
    JOB_TYPE job{};
    float AttackState = 0, DefenseState = 0, HealthState = 0;
    std::array<float, 3> WakeState{}; // by step of awakening; awakened forms have base stats of their own instead
};

// How stats grow at one real level.
struct CHeroLevelStateData {
    float AttackLevelState = 0, DefenseLevelState = 0, HealthLevelState = 0;
};

} // namespace game
