#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace game {

// Shows the frame rate in the upper left corner, to developers.
class SummaryInfo : public Component {
public:
    void onStarted() override;
    void onFrame() override;

private:
    double timeA = 0; // real time when the present count of frames began
    int fps = 0;
    int lastFPS = 0;
};

} // namespace game
