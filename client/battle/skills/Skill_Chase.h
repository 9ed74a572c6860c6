#pragma once

#include "client/battle/skills/Skill_MarksFirst.h"

namespace game {

// Strikes where most enemies stand, then where they have gone, and so on. Nothing stops it, so they have to go on. If it
// has struck nobody at all, the caster is dazed.
class Skill_Chase : public Skill_MarksFirst {
public:
    int Places = 3;
    float Pause = 3; // seconds from one mark to the next

    Skill_Chase() { DazedTime = 5; }
    bool HasShownAll() const override { return Skill_GlobalEnemy::HasShownAll() && castAt > 0; }
    Routine SkillAction() override;
    void onPhysicsStep() override;

private:
    Vector3 Fullest() const;
};

} // namespace game
