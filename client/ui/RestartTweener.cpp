#include "client/ui/RestartTweener.h"

#include "engine/core/Object.h"
#include "engine/widgets/Tween.h"

namespace game {

void RestartTweener::onEnabled() {
    for (Tween* tween : object().all<Tween>()) {
        tween->Reset();
        tween->PlayForward();
    }
}

REGISTER(RestartTweener, Component) {}

} // namespace game
