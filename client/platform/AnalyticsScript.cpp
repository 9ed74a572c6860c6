#include "client/platform/AnalyticsScript.h"

#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/core/World.h"
#include "engine/draw/Graphics.h"

namespace game {

void AnalyticsScript::onCreated() {
    static Ref<AnalyticsScript> instance;
    if (instance) return object().destroy(); // the first one goes through all scenes
    instance = this;
    object().keep();
}

void AnalyticsScript::onLateFrame() {
    frameCount++;
    if (realTime() - lastTime < 1) return;
    FPS = frameCount;
    frameCount = 0;
    lastTime = realTime();
    if (FPS >= roundToInt(static_cast<float>(World::targetFrameRate()) * 0.8f)) FPSWarningCount--;
    else if (!isLoading()) FPSWarningCount++; // loading may take its time
    if (FPSWarningCount < 5) return;
    Report();
    FPSWarningCount = 0;
}

void AnalyticsScript::Report() {
    if (realTime() < 20 && LastReportedFPS < FPS) return; // the game has just started
    LastReportedFPS = FPS;
    log::warning("[FPS] Low FPS {0} : {1}x{2} {3}Hz ({4} dpi)", FPS, Graphics::width(), Graphics::height(),
                 World::targetFrameRate(), Graphics::dotsPerInch());
}

REGISTER(AnalyticsScript, Component) {}

} // namespace game
