#pragma once

#include "client/battle/Skill.h"

namespace game {

// Strikes all enemies in its area at each blow of its animation.
class Skill_Attack : public Skill {
public:
    float DamagePower = 1; // of the push
    eForceDirection forceDirection{};
    int fixedDamage = 0;

    void DoSkillState() override;
    void OnSkillAttack(int impact) override;
    bool FilterAllowApply(PlayerController& unit, EffectType type, bool& result) override;
    void OnSkillAggro(Object* enemy); // a taunt turns the skill to another target

private:
    int attackCount = 0; // blows of this cast
};

} // namespace game
