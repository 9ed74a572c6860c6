#pragma once

#include "client/battle/skills/Skill_Attack.h"

namespace game {

// The caster jumps to its target, and strikes there. The movement of the animation is scaled to the distance.
class Skill_LeapAttack : public Skill_Attack {
public:
    float LeapDistance = 3;        // metres that the animation moves the caster before scaling
    Ref<Object> LeapWarningEffect; // template that marks the landing place

    bool Jumps() const override { return true; }
    void OnSkillCancel() override;
    Routine SkillAction() override;

private:
    Vector3 targetPosition;
};

} // namespace game
