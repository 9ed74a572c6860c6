#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// A camera that the player turns around the middle of the world.
class TargetCam final : public Component {
public:
    float cameraSensitivity = 90; // sensitivity of the mouse; touches turn the camera by a degree per pixel

    void onStarted() override;
    void onFrame() override;

private:
    float rotationX = 0, rotationY = 0;
    Vector3 initialPos;
};

} // namespace game
