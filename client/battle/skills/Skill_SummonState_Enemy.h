#pragma once

#include "client/battle/skills/Skill_SummonState.h"

namespace game {

// The summoned units appear around an enemy.
class Skill_SummonState_Enemy : public Skill_SummonState {
public:
    TargetType Target() const override { return TargetType::Enemy; }
};

} // namespace game
