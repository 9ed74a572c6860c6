#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// A camera for developers: while the left mouse button is held, it turns with the mouse and flies with the keys.
class FlyCam final : public Component {
public:
    float cameraSensitivity = 90;
    float normalMoveSpeed = 10, climbSpeed = 4; // metres per second
    float fastMoveFactor = 3, slowMoveFactor = 0.25f; // factors of the speed while Shift or Control is held

    void onStarted() override;
    void onFrame() override;
    void onDisabled() override;

private:
    float rotationX = 0, rotationY = 0;
};

} // namespace game
