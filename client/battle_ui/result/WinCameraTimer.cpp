/*
 * Shows resultPanel when the timer that onStarted sets in the header runs out.
 */
#include "client/battle_ui/result/WinCameraTimer.h"

#include "engine/widgets/Set.h"

namespace game {

void WinCameraTimer::OnResultShow() { setShown(resultPanel, true); }

REGISTER(WinCameraTimer, Component) {
    FIELDS(Time, resultPanel);
    OPERATIONS(OnResultShow);
}

} // namespace game
