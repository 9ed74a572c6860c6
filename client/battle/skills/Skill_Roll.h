#pragma once

#include <vector>

#include "client/battle/skills/Skill_MarksFirst.h"

namespace game {

// Rolls something heavy towards one enemy and on to the edge of the ground. The path is marked first. Whoever stands on
// the path when the thing passes is struck, even the caster's allies.
class Skill_Roll : public Skill_MarksFirst {
public:
    float Speed = 6; // metres per second
    Ref<Object> Thing; // a template with a RollingMove

    Routine SkillAction() override;
    void ApplyDamage(PlayerController& unit, Object* impact) override;
    void OnSkillCancel() override;
    void onPhysicsStep() override;

private:
    void MarkPath(Vector3 aim);

    std::vector<Ref<PlayerController>> struck; // units that this cast has struck already: it strikes each only once
    Ref<Object> rolling;
};

} // namespace game
