#pragma once

#include "client/Hook.h"
#include "engine/core/Component.h"

namespace game {

// Watches how smoothly the game runs, and writes a warning when it does not for a while.
class AnalyticsScript : public Component {
public:
    static inline Hook<bool()> isLoading; // then slow frames are expected

    int FrameRate() const { return FPS; } // of the last full second

    void onCreated() override;
    void onLateFrame() override;

private:
    void Report();

    int FPS = 0;
    int frameCount = 0;
    int FPSWarningCount = 0; // slow seconds more than smooth ones; may go far below 0
    int LastReportedFPS = 0;
    float lastTime = 0;
};

} // namespace game
