#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace game {

class ParticleTerminator;

// Counts the basic attacks of a unit whose passive makes the attack after `stackCount` others stronger: the charged
// attack. Shows the count as a ring of lights around the unit, and defines what the charged attack does and looks like.
class PassiveStack : public Component {
public:
    MEMBER_ENUM(StackType, None, AttackPoint, HPTarget, HPTargetMaximum, ignoreDef, Critical, StatusEffect,
                FixedDamage);

    int stackCount = 0; // attacks before the charged one
    StackType passiveType{};
    Ref<Object> stackEffect; // template of one light; each copy is turned to its place in the ring
    Ref<Object> effect; // appears at the unit with the charged attack
    Ref<Object> projectile; // replaces the unit's own projectile in the charged attack
    float Speed = 1; // turns per second

    void Initialize();
    void AddCount();
    void Reset();
    void onFrame() override;

private:
    std::vector<Ref<ParticleTerminator>> effects;
    int curCount = 0;
};

} // namespace game
