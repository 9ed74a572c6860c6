#pragma once

#include "client/battle/skills/Skill_Projectile.h"

namespace game {

// Like Skill_Projectile, but the caster first appears behind its target.
class Skill_TeleportProjectile : public Skill_Projectile {
public:
    std::string AnimName_Ready; // animation before the teleport

    bool Walks() const override { return false; }
    Routine SkillAction() override;
};

} // namespace game
