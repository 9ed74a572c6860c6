#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Turns its object towards the main camera.
class Billboard final : public Component {
public:
    bool IgnoreAxisY = true; // the object stays upright
    bool IgnoreInitialRotation = false;
    bool bReverse = false;
    float offset = 0; // metres by which the object is moved from its position towards the camera

    void onStarted() override;
    void onFrame() override;

private:
    Quaternion originalRotation;
    Vector3 originalPosition;
};

} // namespace game
