#pragma once

#include "client/Hook.h"
#include "engine/core/Component.h"

namespace game {

// Counts the frames of each second and logs a warning when the frame rate stays low.
class AnalyticsScript : public Component {
public:
    static inline Hook<bool()> isLoading; // whether asset bundles are being loaded: slow seconds are ignored meanwhile

    static AnalyticsScript& Instance(); // created at the first call; outlives scenes

    int FrameRate() const { return FPS; } // frames in the last full second; keeps its value while the console is open

    void onCreated() override;
    void onLateFrame() override;

private:
    void Report();

    int FPS = 0;
    int frameCount = 0;
    // Number of slow seconds minus number of smooth seconds, which can be negative. At 5, a warning is logged.
    int FPSWarningCount = 0;
    int LastReportedFPS = 0;
    double LastReportedTime = 0;
    double lastTime = 0;
};

} // namespace game
