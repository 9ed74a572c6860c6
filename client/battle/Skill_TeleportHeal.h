#pragma once

#include "client/battle/Skill_Heal.h"

namespace game {

// Appears behind an ally, and heals.
class Skill_TeleportHeal : public Skill_Heal {
public:
    std::string AnimName_Ready; // before the jump

    Routine SkillMove() override; // it never walks
    Routine SkillAction() override;
};

} // namespace game
