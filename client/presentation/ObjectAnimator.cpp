/*
 * Stops at once by clearing isPlaying, or with isUntilEnd only leaves a request, on which the
 * derived class has to act.
 */
#include "client/presentation/ObjectAnimator.h"

namespace game {

void ObjectAnimator::Stop() {
    if (isUntilEnd) isStopRequest = true;
    else isPlaying = false;
}

REGISTER(ObjectAnimator, Component) {
    FIELDS(isPlayOnAwake, isLoop, isUntilEnd, isDisableStop);
    OPERATIONS(Play, Stop);
}

} // namespace game
