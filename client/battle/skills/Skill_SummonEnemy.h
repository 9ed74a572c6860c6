#pragma once

#include "client/battle/skills/Skill_Summon.h"

namespace game {

// The summoned units appear around an enemy.
class Skill_SummonEnemy : public Skill_Summon {
public:
    TargetType Target() const override { return TargetType::Enemy; }
};

} // namespace game
