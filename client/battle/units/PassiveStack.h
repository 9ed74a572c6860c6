#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/base/Enum.h"
#include "engine/core/Component.h"

namespace game {

class ParticleTerminator;

// The charges of a passive that strikes harder every few attacks: a ring of lights around the unit, and what the charged
// strike does and looks like.
class PassiveStack : public Component {
public:
    MEMBER_ENUM(StackType, None, AttackPoint, HPTarget, HPTargetMaximum, ignoreDef, Critical, StatusEffect,
                FixedDamage);

    int stackCount = 0; // attacks before the charged one
    StackType passiveType{};
    Ref<Object> stackEffect; // template of one light; its position is its place in the ring
    Ref<Object> effect; // on the charged hit
    Ref<Object> projectile; // of the charged shot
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
