#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

// Moves its object once, when it starts, to fit the shape of the screen.
class BaseAutoPosition : public Component {
public:
    Vector2 baseAspect{1280, 720}; // the screen for which the position was chosen
    float oriPosX = 0, oriPosY = 0;
    bool bResize = true; // true: moves outwards on narrower screens; false: scales with the screen size

    void onStarted() override;
};

} // namespace game
