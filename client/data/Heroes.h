#pragma once

#include <array>
#include <string>
#include <vector>

#include "client/data/CSVReader.h"
#include "client/data/Enumerations.h"

namespace game {

// One part of the price of an awakening.
struct CHeroAwakeData {
    REWARD_TYPE GemType{};
    int Grade = 0;
    int Amount = 0;
};

// The parameters of a hero's skill at one level.
struct CHeroSkillLevelData {
    static constexpr int Passive = 101, Leader = 102; // values of Slot; active skills have 0, 1 or 2

    int vnum = 0;
    int Slot = 0;
    int Level = 0;
    CSVRow Params; // all other cells of the row by column, for example Params["Cost"]
};

constexpr bool isTranscendedForm(int vnum) { return vnum % 10 == 3; }

// A row of the hero table: a monster, or one form of a hero. A hero's number ends in 00 for the base form, 01 and 02
// for awakened forms, and 03 for the transcended form.
struct CHeroData {
    int vnum = 0;
    GRADE Grade{};
    std::string Name; // internal name, part of the file names of model and face
    int Kind = 0; // a number that all forms of a hero share
    int Kinship = 0;
    JOB_TYPE Job{};
    PROPERTY_TYPE Prop{};
    bool Appearance = false; // whether players can own this hero
    int StartStarRate = 0;
    int SellGold = 0;
    bool SkillEnable = false;
    int Awaken = 0; // awakening step: 0, 1 or 2
    int SoulStoneMin = 0; // lowest price of a summon with soul stones
    int SoulStoneDelta = 0; // how much the price rises with each summon
    int SoulStoneMax = 0; // highest price of a summon
    int AwakeDest = 0; // the next awakened form, 0 for none
    int AIPattern = 0; // attack pattern in "BossPatternData", 0 for none
    int trans_to = 0; // the transcended form, 0 for none
    int BaseATK = 0, BaseDEF = 0, BaseHP = 0; // at BASE_1STAR_LEVEL; for other levels see GetHeroLevelData
    float BaseAtkSpeed = 0, BaseMoveSpeed = 0, BaseAtkRange = 0;
    int BaseAtkCount = 0;
    float BaseCriRate = 0, BaseCriDmgRate = 0, BaseAccuracyRate = 0, BaseResistRate = 0, BaseRecoveryRate = 0;
    std::vector<CHeroAwakeData> awakeDatas;
    std::vector<CHeroSkillLevelData> skillLevelData;

    std::string NAME() const; // localisation key
    std::string MODEL() const;
    std::string FACE() const;
    bool IS_AWAKE() const { return Awaken > 0; }
    bool IS_NAMED() const { return vnum >= 700000 && vnum <= 799999; }
};

// The attack pattern of a boss or another monster.
struct CHeroAIData {
    struct SequenceData {
        int No = 0;
        CSVRow Params;
    };
    std::vector<SequenceData> Sequence;
};

// How fast the stats of a job grow with the level.
struct CHeroStateData {
    JOB_TYPE job{};
    float AttackState = 0, DefenseState = 0, HealthState = 0;
    std::array<float, 3> WakeState{}; // by awakening step; unused, since awakened forms have their own base stats
};

// A level's growth factors. GameDataTable::CalcStat multiplies them by the factors of the job.
struct CHeroLevelStateData {
    float AttackLevelState = 0, DefenseLevelState = 0, HealthLevelState = 0;
};

} // namespace game
