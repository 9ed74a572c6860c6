#pragma once

#include "client/battle/skills/Skill_GlobalEnemy.h"

namespace game {

// Heals the allies who stand at the marked place, again and again.
class Skill_GlobalTeam : public Skill_GlobalEnemy {
public:
    TargetType Target() const override { return TargetType::Team; }
    void ApplyDamage(PlayerController& unit, Object* impact) override;
};

} // namespace game
