#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Moves its object by the root motion of its own animations, multiplied by speed.
class SetRootMoveSpeed final : public Component {
public:
    float speed = 1;

    void onRootMotion(Vector3 moved) override;
};

} // namespace game
