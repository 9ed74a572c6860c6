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

// A monster of a wave. Whoever asked for it owns it and may change it.
struct SMonsterInfo {
    using MonsterType = game::MonsterType;
    MEMBER_ENUM(AdditionalAbility, NONE, AtkPercent, DefPercent, HpPercent, CriRate, CriDmg, AccuracyRate, ResistRate,
                AtkSpeed, MoveSpeed, RecoveryRate, AtkRange)
    using Properties = std::vector<std::pair<std::string, std::string>>;

    MonsterType monsterType{};
    int No = 0; // its number among the heroes
    int Level = 0;
    int PLACE = 0; // where it appears

    // The skills that it uses; all four run side by side.
    std::vector<int> usedSkills; // active skills from 1, 101 the passive, 102 the leader skill
    std::vector<float> usedSkillCooltime;
    std::vector<int> usedSkillLevel;
    std::vector<Properties> usedSkillPropValues;

    std::optional<std::vector<std::pair<AdditionalAbility, float>>> addAbilities; // factors of its stats
    float Direction = 0;
    bool bKeyMob = false;
    float additional_scale = 0;
    int ai_index = 0; // 0: the battle chooses
    bool bAlreadyModified = false;
    Shared<CharacterStatInfo> statInfo; // from LoadPrefabs

    Shared<SMonsterInfo> Clone() const; // shares the stats
    void ModifyStat(); // multiplies the stats by the factors, each time anew
    Shared<CSkillContainer> GetSkillContainer() const;
    bool HasUsedSkill(int slot) const;
    bool HasPassive() const { return HasUsedSkill(101); }
    bool HasLeader() const { return HasUsedSkill(102); }
};

} // namespace game
