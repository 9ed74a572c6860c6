#pragma once

#include "client/battle/skills/Skill_Projectile.h"

namespace game {

// Sends one healing shot to each of its targets.
class Skill_ProjectileHeal : public Skill_Projectile {
public:
    TargetType Target() const override { return TargetType::Team; }
    bool AutoSelect() override;

protected:
    void ShootAt(PlayerController& unit) override;
};

} // namespace game
