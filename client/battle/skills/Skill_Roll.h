#pragma once

#include <vector>

#include "client/battle/skills/Skill_MarksFirst.h"

namespace game {

// Rolls something heavy at one enemy and on to the end of the ground. Its way is marked before. It strikes everybody who
// stands there when it passes: the caster's friends, too.
class Skill_Roll : public Skill_MarksFirst {
public:
    float Speed = 6; // metres per second
    Ref<Object> Thing; // a template with a RollingMove

    Routine SkillAction() override;
    void ApplyDamage(PlayerController& unit, Object* impact) override;
    void OnSkillCancel() override;
    void onPhysicsStep() override;

private:
    void MarkTheWay(Vector3 aim);

    std::vector<Ref<PlayerController>> struck; // once by each
    Ref<Object> rolling;
};

} // namespace game
