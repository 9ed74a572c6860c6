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

// A monster of a wave. It belongs to the caller, who may change it.
struct SMonsterInfo {
    using MonsterType = game::MonsterType;
    MEMBER_ENUM(AdditionalAbility, NONE, AtkPercent, DefPercent, HpPercent, CriRate, CriDmg, AccuracyRate, ResistRate,
                AtkSpeed, MoveSpeed, RecoveryRate, AtkRange)
    using Properties = std::vector<std::pair<std::string, std::string>>;

    MonsterType monsterType{};
    int No = 0; // its hero number
    int Level = 0;
    int PLACE = 0; // spawn place

    // The skills that it uses: four parallel lists.
    std::vector<int> usedSkills; // active skills from 1, and CHeroSkillLevelData::Passive and Leader
    std::vector<float> usedSkillCooltime;
    std::vector<int> usedSkillLevel;
    std::vector<Properties> usedSkillPropValues;

    std::optional<std::vector<std::pair<AdditionalAbility, float>>> addAbilities; // stat factors
    float Direction = 0; // clock position; 0: that of the wave
    bool bKeyMob = false;
    bool isAsleep = false; // until somebody strikes it. Nobody has to: the zone can be cleared without it
    float additional_scale = 0;
    int ai_index = 0; // 0: chosen by the battle
    bool isDebut = false; // players meet its trick here for the first time; see client/battle/blows/Debut.h
    std::string name; // the key of its own one; empty: that of its kind
    std::string sign; // over its head, such as "icon.thief:First"; see client/battle/signs/UnitSign.h
    bool bAlreadyModified = false;
    Shared<CharacterStatInfo> statInfo; // set by LoadPrefabs

    Shared<SMonsterInfo> Clone() const; // shares statInfo
    void ModifyStat(); // multiplies the stats by addAbilities; each call multiplies again
    void ModifyStat(CharacterStatInfo& stats) const; // of a unit that has its own
    Shared<CSkillContainer> GetSkillContainer() const;
    bool HasUsedSkill(int slot) const;
    bool HasPassive() const;
    bool HasLeader() const;
};

} // namespace game
