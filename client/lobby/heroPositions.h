#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// A place for a hero in the town. Narrow screens move it towards the middle.
class heroPositions : public Component {
public:
    Vector2 baseAspect{1280, 720}; // the screen for which the places were chosen
    float oriPosX = 0, oriPosZ = 0;

    void ResetHeroPos();

    void onFrame() override; // the player may change the shape of the window

private:
    float shownOn = 0; // the shape of the screen; 0: nobody stands here
};

} // namespace game
