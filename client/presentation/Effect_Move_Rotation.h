#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Turns its object and lets it drift: in each frame, moveForce is added to the position, and accelaration to moveForce.
class Effect_Move_Rotation final : public Component {
public:
    float speed = 100; // degrees per second
    Vector3 accelaration, moveForce;
    bool rotationAxisDown = true; // turns around the downward axis; false: around the forward axis

    void onFrame() override;
};

} // namespace game
