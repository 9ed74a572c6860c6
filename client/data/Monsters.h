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

// A monster of a wave. Each look-up in the tables returns new objects, so callers may change them.
struct SMonsterInfo {
    using MonsterType = game::MonsterType;
    MEMBER_ENUM(AdditionalAbility, NONE, AtkPercent, DefPercent, HpPercent, CriRate, CriDmg, AccuracyRate, ResistRate,
                AtkSpeed, MoveSpeed, RecoveryRate, AtkRange)
    using Properties = std::vector<std::pair<std::string, std::string>>;

    MonsterType monsterType{};
    int No = 0; // hero number: monsters are rows of the hero table
    int Level = 0;
    int PLACE = 0; // number of its spawn place, see Battle::placemap

    // The monster's skills: four parallel lists.
    std::vector<int> usedSkills; // 1 to 3: active skills; otherwise CHeroSkillLevelData::Passive or Leader
    std::vector<float> usedSkillCooltime;
    std::vector<int> usedSkillLevel;
    std::vector<Properties> usedSkillPropValues;

    std::optional<std::vector<std::pair<AdditionalAbility, float>>> addAbilities; // factors for stats
    float Direction = 0; // clock position from which the monster comes; 0: the wave's direction
    bool bKeyMob = false;
    bool isAsleep = false; // sleeps until something wakes it; until then, the zone can be cleared without killing it
    float additional_scale = 0;
    int ai_index = 0; // number of its attack pattern; 0: the pattern in the hero table
    bool isDebut = false; // players see its special skill here for the first time; see client/battle/blows/Debut.h
    std::string name; // localisation key of a special name; empty: the usual name
    std::string sign; // icon over its head, such as "icon.thief:First"; see client/battle/signs/UnitSign.h
    bool bAlreadyModified = false;
    Shared<CharacterStatInfo> statInfo; // set by LoadPrefabs

    Shared<SMonsterInfo> Clone() const; // the copy shares statInfo
    void ModifyStat(); // multiplies statInfo by addAbilities; call it only once
    void ModifyStat(CharacterStatInfo& stats) const; // multiplies `stats` by addAbilities
    Shared<CSkillContainer> GetSkillContainer() const;
    bool HasUsedSkill(int slot) const;
    bool HasPassive() const;
    bool HasLeader() const;
};

} // namespace game
