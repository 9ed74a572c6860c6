#pragma once

#include "client/battle/Skill.h"
#include "engine/base/OrderedMap.h"

namespace game {

// Charges straight ahead and strikes each enemy that it passes.
class Skill_Rush : public Skill {
public:
    std::string AnimName_Loop, AnimName_End;
    float DamagePower = 1; // factor for the knockback
    float RushSpeed = 1;   // metres per second
    float RushDuration = 5;
    int RushAttackCount = 4;        // maximum hits per unit
    float RushAttackInterval = 0.2f; // seconds between hits
    float RushHitFreeze = 0.05f; // seconds for which each hit stops the caster; the charge lasts longer by this time

    bool Jumps() const override { return true; }
    Area AreaOfBlow(const PlayerController& at) const override;
    bool StrikesOn() const override { return true; }
    void OnSkillAttack(int impact) override;
    void OnSkillCancel() override;
    Routine SkillAction() override;
    bool FilterAllowApply(PlayerController& unit, EffectType type, bool& result) override;
    void OnSkillAggro(Object* enemy);

private:
    bool CanStrike(const PlayerController& unit) const;
    void Strike(PlayerController& unit);
    Routine Charge();
    Routine EndCharge();

    bool rushStarted = false;
    Ref<Object> rushImpact;
    OrderedMap<uint32_t, int> hitTargets; // number of hits so far for each unit, by the unit's id
};

} // namespace game
