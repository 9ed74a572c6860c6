#pragma once

#include "client/battle/Skill.h"

namespace game {

// Strikes up to TargetCount enemies in its area at each blow of its animation, the event OnSkillAttack.
class Skill_Attack : public Skill {
public:
    float DamagePower = 1; // factor for the strength of the push
    eForceDirection forceDirection{};
    int fixedDamage = 0;

    void DoSkillState() override;
    void OnSkillAttack(int impact) override;
    bool FilterAllowApply(PlayerController& unit, EffectType type, bool& result) override;
    void OnSkillAggro(Object* enemy); // called when this enemy taunts the caster, and becomes the target

private:
    int attackCount = 0; // blows of this cast so far
};

} // namespace game
