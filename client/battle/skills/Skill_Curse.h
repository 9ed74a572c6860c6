#pragma once

#include "client/battle/skills/Skill_Aura.h"

namespace game {

// An aura on an enemy, which hurts the enemies around it.
class Skill_Curse : public Skill_Aura {
public:
    float DamagePower = 0;
    eForceDirection forceDirection{};

    TargetType Target() const override { return TargetType::Enemy; }
    void ApplyDamage(PlayerController& unit, Object* impactEffect) override;
};

} // namespace game
