#pragma once

#include "client/battle/skills/Skill_MarksFirst.h"

namespace game {

// Marks the place where most enemies stand, and strikes it GlobalWake seconds later. This happens several times
// (`Places`), even if the caster is stopped meanwhile.
class Skill_Chase : public Skill_MarksFirst {
public:
    int Places = 3;
    float Pause = 3; // seconds from one mark to the next

    Skill_Chase() { DazedTime = 5; }
    bool HasShownAll() const override { return Skill_GlobalEnemy::HasShownAll() && castAt > 0; }
    Routine SkillAction() override;
    void onPhysicsStep() override;

private:
    Vector3 MostCrowded() const;
};

} // namespace game
