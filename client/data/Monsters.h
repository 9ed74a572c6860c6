#pragma once

#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "client/data/Enumerations.h"
#include "engine/base/OrderedMap.h"

namespace game {

struct CharacterStatInfo;
struct CSkillContainer;

// A monster of a wave. Look-ups in the tables make new ones: callers may change them.
struct SMonsterInfo {
    using MonsterType = game::MonsterType;
    MEMBER_ENUM(AdditionalAbility, NONE, AtkPercent, DefPercent, HpPercent, CriRate, CriDmg, AccuracyRate, ResistRate,
                AtkSpeed, MoveSpeed, RecoveryRate, AtkRange)
    using Properties = std::vector<std::pair<std::string, std::string>>;

    MonsterType monsterType{};
    int No = 0; // hero number: monsters are rows of the hero table
    int Level = 0;
    int PLACE = 0; // spawn place

    // The monster's skills: four parallel lists.
    std::vector<int> usedSkills; // 1 is the first active skill; also CHeroSkillLevelData::Passive and Leader
    std::vector<float> usedSkillCooltime;
    std::vector<int> usedSkillLevel;
    std::vector<Properties> usedSkillPropValues;

    std::optional<std::vector<std::pair<AdditionalAbility, float>>> addAbilities; // stat factors
    float Direction = 0; // clock position from which it comes; 0: that of the wave
    bool bKeyMob = false;
    bool isAsleep = false; // sleeps until something wakes it; the zone can be cleared without it
    float additional_scale = 0;
    int ai_index = 0; // attack pattern; 0: the one in the hero table
    bool isDebut = false; // its special skill is new to players here; see client/battle/blows/Debut.h
    std::string name; // localisation key of a name of its own; empty: the usual name
    std::string sign; // icon over its head, such as "icon.thief:First"; see client/battle/signs/UnitSign.h
    bool bAlreadyModified = false;
    Shared<CharacterStatInfo> statInfo; // set by LoadPrefabs

    Shared<SMonsterInfo> Clone() const; // the copy shares statInfo
    void ModifyStat(); // multiplies statInfo by addAbilities, again with each call
    void ModifyStat(CharacterStatInfo& stats) const; // multiplies these stats instead of statInfo
    Shared<CSkillContainer> GetSkillContainer() const;
    bool HasUsedSkill(int slot) const;
    bool HasPassive() const;
    bool HasLeader() const;
};

} // namespace game
