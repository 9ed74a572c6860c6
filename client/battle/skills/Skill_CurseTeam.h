#pragma once

#include "client/battle/skills/Skill_Curse.h"

namespace game {

// An aura on an ally, which hurts the enemies around him.
class Skill_CurseTeam : public Skill_Curse {
public:
    TargetType Target() const override { return TargetType::Team; }
};

} // namespace game
