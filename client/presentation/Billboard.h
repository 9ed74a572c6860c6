#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Turns its object towards the main camera.
class Billboard final : public Component {
public:
    bool IgnoreAxisY = true; // it stays upright
    bool IgnoreInitialRotation = false;
    bool bReverse = false;
    float offset = 0; // metres towards the camera from where it was placed

    void onStarted() override;
    void onFrame() override;

private:
    Quaternion originalRotation;
    Vector3 originalPosition;
};

} // namespace game
