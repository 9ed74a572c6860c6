/*
 * Runs the tweens of its object forwards when enabled and backwards on closing, then hides the
 * object after the slowest one.
 */
#include "client/ui/parts/PanelUtil.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "engine/widgets/Tween.h"

namespace game {

void PanelUtil::onEnabled() {
    for (Tween* tween : object().all<Tween>()) tween->PlayForward();
}

void PanelUtil::ClosePanel() {
    float longest = 0;
    for (Tween* tween : object().all<Tween>()) {
        tween->PlayReverse();
        // A delay of 0.2 and a duration of 0.3 need 0.5 seconds.
        longest = std::max(longest, tween->delay + tween->duration);
    }
    // A repeated ClosePanel replaces the pending wait.
    stopTasks();
    start(HideAfter(longest));
}

Task<> PanelUtil::HideAfter(float seconds) {
    co_await realSeconds(seconds); // tweens run on real time
    object().hide();
}

REGISTER(PanelUtil, Component) { OPERATIONS(ClosePanel); }

} // namespace game
