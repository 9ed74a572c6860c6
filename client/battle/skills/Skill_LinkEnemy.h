#pragma once

#include "client/battle/skills/Skill_LinkTeam.h"

namespace game {

// Links enemies, so that they share the damage of hits.
class Skill_LinkEnemy : public Skill_LinkTeam {
public:
    TargetType Target() const override { return TargetType::Enemy; }
};

} // namespace game
