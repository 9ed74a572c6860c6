#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Turns and drifts. The two forces are added in each frame.
class Effect_Move_Rotation final : public Component {
public:
    float speed = 100; // degrees per second
    Vector3 accelaration, moveForce;
    bool rotationAxisDown = true; // otherwise around the forward axis

    void onFrame() override;
};

} // namespace game
