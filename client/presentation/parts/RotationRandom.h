#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

// Turns its object steadily about all axes, beginning with random angles.
class RotationRandom final : public Component {
public:
    float speedX = 100, speedY = 100, speedZ = 100; // degrees per second

    void onStarted() override;
    void onFrame() override;

private:
    Vector3 rot;
};

} // namespace game
