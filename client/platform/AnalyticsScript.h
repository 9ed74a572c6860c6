#pragma once

#include "client/Hook.h"
#include "engine/core/Component.h"

namespace game {

// Counts the frames of each second and logs a warning when the frame rate stays low.
class AnalyticsScript : public Component {
public:
    static inline Hook<bool()> isLoading; // slow frames do not count while bundles are loaded

    static AnalyticsScript& Instance(); // outlives scenes

    int FrameRate() const { return FPS; } // of the last full second

    void onCreated() override;
    void onLateFrame() override;

private:
    void Report();

    int FPS = 0;
    int frameCount = 0;
    int FPSWarningCount = 0; // slow seconds minus smooth ones; a long smooth run makes it negative
    int LastReportedFPS = 0;
    double LastReportedTime = 0; // the last report that the console has suppressed
    double lastTime = 0;
};

} // namespace game
