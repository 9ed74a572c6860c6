#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

// Moves its object once, when it starts, to fit the shape of the screen.
class BaseAutoPosition : public Component {
public:
    Vector2 baseAspect{1280, 720}; // size of the screen for which the position was chosen
    float oriPosX = 0, oriPosY = 0;
    // Chooses between two formulas for the position, see onStarted(). In spite of the name, nothing is resized.
    bool bResize = true;

    void onStarted() override;
};

} // namespace game
