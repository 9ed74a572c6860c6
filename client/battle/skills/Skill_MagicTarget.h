#pragma once

#include "client/battle/skills/Skill_MagicRandom.h"

namespace game {

// Strikes random units of one side only.
class Skill_MagicTarget : public Skill_MagicRandom {
public:
    TargetType skillTarget = TargetType::Enemy;

    TargetType Target() const override { return skillTarget; }
};

} // namespace game
