#pragma once

#include "client/battle/skills/Skill_Attack.h"

namespace game {

// The attack of a big unit that stands still: it does not turn to its target, but strikes in one of a few directions.
class Skill_KeeperAttack : public Skill_Attack {
public:
    // The target's position, from 0 (right of the caster) to 1 (left), selects the angle of the attack: below 0.1, the
    // angle is 95 degrees, below 0.4 it is 48 degrees, and so on.
    std::vector<float> AttackParamList{0.1f, 0.4f, 0.6f, 0.9f, 1.0f};
    std::vector<int> AttackAngleList{95, 48, 0, -45, -95};

    Routine SkillAction() override;

private:
    void Aim();
};

} // namespace game
