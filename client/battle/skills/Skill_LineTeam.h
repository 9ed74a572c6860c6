#pragma once

#include "client/battle/skills/Skill_LineEnemy.h"

namespace game {

// A beam that heals an ally.
class Skill_LineTeam : public Skill_LineEnemy {
public:
    TargetType Target() const override { return TargetType::Team; }
    void ApplyDamage(PlayerController& inTarget) override;
};

} // namespace game
