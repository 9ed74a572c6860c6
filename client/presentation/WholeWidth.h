#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Lets a camera show as much from side to side on narrow screens as on one of 16:9; they see more above and below.
class WholeWidth : public Component {
public:
    void onStarted() override;
    void onFrame() override;
    void onLateFrame() override; // flat cameras keep their size: scenes change it

private:
    float onWideScreens = 0; // degrees
};

} // namespace game
