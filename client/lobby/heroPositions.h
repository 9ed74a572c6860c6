#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// A position for a hero in the town. Narrow screens move it towards the middle.
class heroPositions : public Component {
public:
    Vector2 baseAspect{1280, 720}; // the screen for which oriPosX and oriPosZ were chosen
    float oriPosX = 0, oriPosZ = 0;

    void ResetHeroPos();

    void onFrame() override; // the player may change the shape of the window

private:
    float shownOn = 0; // the screen's aspect ratio at the last update; 0: no hero was placed here
};

} // namespace game
