#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// A position for a hero in the town. Narrow screens move it towards the middle.
class heroPositions : public Component {
public:
    Vector2 baseAspect{1280, 720}; // the screen size for which oriPosX and oriPosZ were chosen
    float oriPosX = 0, oriPosZ = 0;

    void ResetHeroPos();

    void onFrame() override; // moves the position if the window's shape has changed

private:
    float lastAspect = 0; // the screen's aspect ratio at the last update; 0: no hero has been placed at this position
};

} // namespace game
