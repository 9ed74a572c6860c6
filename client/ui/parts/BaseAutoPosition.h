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
    // true: the object moves outwards on narrower screens. false: its position scales with the size of the screen.
    bool bResize = true;

    void onStarted() override;
};

} // namespace game
