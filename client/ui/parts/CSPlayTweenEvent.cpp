/*
 * Starts a set of tweens forwards or backwards, and can show their objects and hide its own.
 * Without tweens OnPlay does nothing, not even TurnOffSelf.
 */
#include "client/ui/parts/CSPlayTweenEvent.h"

#include "engine/core/Object.h"
#include "engine/widgets/Tween.h"

namespace game {

void CSPlayTweenEvent::OnPlay() {
    if (destTweener.empty()) return;
    for (auto& each : destTweener)
        with(each, [&](Tween& tween) {
            if (TurnOnDest) tween.object().show();
            if (bReverse) {
                // Factor 1 is the end of the tween, so the end must first become the current
                // value, or the object would jump.
                tween.endAtCurrent();
                tween.setFactor(1);
                tween.PlayReverse();
            } else {
                tween.Reset();
                tween.PlayForward();
            }
        });
    if (TurnOffSelf) object().hide();
}

REGISTER(CSPlayTweenEvent, Component) {
    FIELDS(destTweener, bReverse, TurnOnDest, TurnOffSelf);
    OPERATIONS(OnPlay);
}

} // namespace game
