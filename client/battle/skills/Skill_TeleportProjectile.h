#pragma once

#include "client/battle/skills/Skill_Projectile.h"

namespace game {

// Appears behind its target, and shoots.
class Skill_TeleportProjectile : public Skill_Projectile {
public:
    std::string AnimName_Ready; // animation before the jump

    bool Walks() const override { return false; }
    Routine SkillAction() override;
};

} // namespace game
