#pragma once

#include "client/battle/Skill.h"

namespace game {

// Strikes up to TargetCount enemies in its area each time that its animation sends the event OnSkillAttack.
class Skill_Attack : public Skill {
public:
    float DamagePower = 1; // factor for the knockback
    eForceDirection forceDirection{};
    int fixedDamage = 0;

    void DoSkillState() override;
    void OnSkillAttack(int impact) override;
    bool FilterAllowApply(PlayerController& unit, EffectType type, bool& result) override;
    void OnSkillAggro(Object* enemy); // called when this enemy taunts the caster: the skill then aims at the enemy

private:
    int attackCount = 0; // events OnSkillAttack of this cast so far
};

} // namespace game
