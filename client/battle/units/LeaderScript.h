#pragma once

#include <string>

#include "client/battle/statuses/LeaderType.h"
#include "client/data/Enumerations.h"
#include "engine/core/Component.h"

namespace engine {
class Texture;
}

namespace game {

class PlayerController;
struct CHeroSkillLevelData;

// The skill of a party's leader. It raises one stat of all units on his side whose job is in JobFlags and whose element
// is in PropertyFlags.
class LeaderScript : public Component {
public:
    using LeaderType = game::LeaderType;
    enum JobFlag { Healer = 1, Ranged = 2, Support = 4, Melee = 8, Tanker = 16, Boss = 32, Etc = 64 };
    enum PropertyTypeFlag { Fire = 1, Water = 2, Forest = 4, Light = 8, Dark = 16 };

    // The sums of all leader skills that reach a unit. They are added up first and applied in one go, so that each
    // skill raises the unit's original stats.
    struct ApplyLeaderSkillInfo {
        float ATK = 0, AtkSpeed = 0, CriDmg = 0, Cri = 0, Def = 0, HitRate = 0, HP = 0, MoveSpeed = 0, Resist = 0;
        void Apply(PlayerController& unit) const;
    };

    int Level = 1;
    Ref<Texture> Icon;
    LeaderType Type = LeaderType::None;
    int JobFlags = -1; // -1: all
    int PropertyFlags = -1;
    float Amount = 0;
    bool applied2xMode = false;

    static bool IsJob(JOB_TYPE job, int flags);
    static bool IsProperty(PROPERTY_TYPE property, int flags);
    bool IsJob(JOB_TYPE job) const { return IsJob(job, JobFlags); }
    bool IsProperty(PROPERTY_TYPE property) const { return IsProperty(property, PropertyFlags); }
    bool IsTarget(const PlayerController& unit) const;

    void Apply(PlayerController& unit, ApplyLeaderSkillInfo& sums) const;
    static void ApplyLeaderBuff(PlayerController& unit, ApplyLeaderSkillInfo& sums, LeaderType type, float amount);
    virtual void ApplySkillData(const CHeroSkillLevelData& row);
    std::string GetName() const;
    std::string GetDesc() const;
};

} // namespace game
