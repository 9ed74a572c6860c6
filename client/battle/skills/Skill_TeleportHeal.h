#pragma once

#include "client/battle/skills/Skill_Heal.h"

namespace game {

// Appears behind an ally, and heals.
class Skill_TeleportHeal : public Skill_Heal {
public:
    std::string AnimName_Ready; // animation before the jump

    bool Walks() const override { return false; }
    Routine SkillAction() override;
};

} // namespace game
