#pragma once

#include "client/battle/skills/Skill_Attack.h"

namespace game {

// The caster appears behind its target, and strikes.
class Skill_TeleportAttack : public Skill_Attack {
public:
    std::string AnimName_Ready; // animation before the teleport

    bool Walks() const override { return false; }
    Routine SkillAction() override;
    void LateTeleport();

private:
    Vector3 latePosition, lateRotation; // where the caster appears, and the point that he then faces
};

} // namespace game
