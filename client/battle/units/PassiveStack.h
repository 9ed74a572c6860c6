#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace game {

class ParticleTerminator;

// For passive skills that charge an attack: after `stackCount` basic attacks, the next one is stronger. Lights around
// the unit show the count.
class PassiveStack : public Component {
public:
    MEMBER_ENUM(StackType, None, AttackPoint, HPTarget, HPTargetMaximum, ignoreDef, Critical, StatusEffect,
                FixedDamage);

    int stackCount = 0; // normal attacks before each charged attack
    StackType passiveType{};
    Ref<Object> stackEffect; // template of a light; each normal attack adds one to the ring around the unit
    Ref<Object> effect; // appears at the unit with the charged attack
    Ref<Object> projectile; // replaces the unit's own projectile in the charged attack
    float Speed = 1; // turns of the ring of lights per second

    void Initialize();
    void AddCount();
    void Reset();
    void onFrame() override;

private:
    std::vector<Ref<ParticleTerminator>> effects;
    int curCount = 0;
};

} // namespace game
