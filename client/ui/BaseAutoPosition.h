#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

class BaseAutoPosition : public Component {
public:
    Vector2 baseAspect{1280, 720}; // the screen that the place was made for
    float oriPosX = 0, oriPosY = 0;
    bool bResize = true; // further out on narrower screens; else by the screen's pixels

    void onStarted() override;
};

} // namespace game
