#include "client/platform/AnalyticsScript.h"

#include "client/platform/Console.h"
#include "client/settings/ServerInfo.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/core/Object.h"
#include "engine/core/World.h"
#include "engine/draw/Graphics.h"

namespace game {

static Ref<AnalyticsScript> instance;

AnalyticsScript& AnalyticsScript::Instance() {
    if (!instance) World::make("AnalyticsObject").add<AnalyticsScript>();
    return *instance;
}

void AnalyticsScript::onCreated() {
    if (instance) return object().destroy();
    instance = this;
    object().keep();
}

static bool isConsoleOpen() { return ServerInfo::Current().DevMode && Console::is_show; }

void AnalyticsScript::onLateFrame() {
    frameCount++;
    if (realTime() - lastTime < 1 - clockRounding) return;
    if (!isConsoleOpen()) FPS = frameCount;
    frameCount = 0;
    lastTime = realTime();
    if (FPS >= roundToInt(static_cast<float>(World::targetFrameRate()) * 0.8f)) FPSWarningCount--;
    else if (!isLoading()) FPSWarningCount++;
    if (FPSWarningCount < 5) return;
    Report();
    FPSWarningCount = 0;
}

void AnalyticsScript::Report() {
    if (realTime() - LastReportedTime < 20 && LastReportedFPS < FPS) return;
    if (isConsoleOpen()) {
        LastReportedTime = realTime();
        return;
    }
    LastReportedFPS = FPS;
    log::warning("[FPS] Low FPS {0} : {1}x{2} {3}Hz ({4} dpi)", FPS, Graphics::width(), Graphics::height(),
                 World::targetFrameRate(), Graphics::dotsPerInch());
}

REGISTER(AnalyticsScript, Component) {}

} // namespace game
