#pragma once

#include "client/battle/skills/Skill_MarksFirst.h"

namespace game {

// Strikes Places times. Each time, it marks the place where most enemies stand at that moment, and strikes it
// GlobalWake seconds later. Stopping the caster doesn't end the strikes, so heroes have to keep moving. A caster who
// has hit nobody lies dazed afterwards.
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
