#pragma once

#include "client/battle/skills/Skill_Attack.h"

namespace game {

// The attack of a big unit that stands still: it does not turn to its target, but strikes in one of a few directions.
class Skill_KeeperAttack : public Skill_Attack {
public:
    // The directions, from right to left. The first one is used whose limit in AttackParamList is above the target's
    // position, which goes from 0 (right of the caster) to 1 (left). AttackAngleList has the angles in degrees, 0 for
    // straight ahead.
    std::vector<float> AttackParamList{0.1f, 0.4f, 0.6f, 0.9f, 1.0f};
    std::vector<int> AttackAngleList{95, 48, 0, -45, -95};

    Routine SkillAction() override;

private:
    void Aim();
};

} // namespace game
