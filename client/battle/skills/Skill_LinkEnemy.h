#pragma once

#include "client/battle/skills/Skill_LinkTeam.h"

namespace game {

// Ties enemies together, so that they share the hits that they take.
class Skill_LinkEnemy : public Skill_LinkTeam {
public:
    TargetType Target() const override { return TargetType::Enemy; }
};

} // namespace game
