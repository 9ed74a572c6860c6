#include "client/check/SummaryInfo.h"

#include "client/settings/ServerInfo.h"
#include "engine/core/Time.h"
#include "engine/widgets/DebugOverlay.h"

namespace game {

void SummaryInfo::onStarted() { timeA = realTime(); }

void SummaryInfo::onFrame() {
    fps++;
    if (realTime() - timeA > 1) {
        timeA = realTime();
        lastFPS = std::exchange(fps, 0);
    }
    if (ServerInfo::Current().DevMode) DebugOverlay::label({4, 0, 120, 60}, std::to_string(lastFPS), 50, true);
}

REGISTER(SummaryInfo, Component) {}

} // namespace game
