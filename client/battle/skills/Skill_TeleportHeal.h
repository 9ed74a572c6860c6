#pragma once

#include "client/battle/skills/Skill_Heal.h"

namespace game {

// Like Skill_Heal, but the caster first appears behind its target.
class Skill_TeleportHeal : public Skill_Heal {
public:
    std::string AnimName_Ready; // animation before the teleport

    bool Walks() const override { return false; }
    Routine SkillAction() override;
};

} // namespace game
