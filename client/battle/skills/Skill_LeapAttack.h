#pragma once

#include "client/battle/skills/Skill_Attack.h"

namespace game {

// Jumps at its target and strikes where it lands. The motion of the jump is stretched to the way.
class Skill_LeapAttack : public Skill_Attack {
public:
    float LeapDistance = 3;        // how far the animation jumps by itself
    Ref<Object> LeapWarningEffect; // on the ground where it lands

    bool Jumps() const override { return true; }
    void OnSkillCancel() override;
    Routine SkillAction() override;

private:
    Vector3 targetPosition;
};

} // namespace game
