/*
 * Moves an object between two points, using the curve's value at the elapsed share of the time as
 * progress. Play sets the clock and onFrame does the moving until the time is over. Fly prepares a
 * whole copied effect by giving each TransformMove in it its end points.
 */
#include "client/presentation/TransformMove.h"

#include <algorithm>

#include "client/presentation/ParticleTerminator.h"
#include "client/presentation/UtilScene.h"
#include "engine/core/Template.h"
#include "engine/core/Time.h"

namespace game {

float TransformMove::Fly(const Ref<Object>& effect, Object& from, const Object* to) {
    if (!effect) return 0;
    Object& copy = clone(*effect);
    UtilFunctions::SetParent(copy, from);
    // Without a parent, the copy is not carried along when `from` moves later.
    copy.setParent(nullptr);
    copy.show();
    float longest = 0;
    // Hidden parts are included, and each is shown only after its positions are set.
    for (TransformMove* part : copy.allBelow<TransformMove>(Hidden::Include)) {
        part->startPosition = from.transform().position();
        if (to) part->endPosition = to->transform().position();
        part->object().show();
        longest = std::max(longest, part->durationTime);
    }
    return longest;
}

void TransformMove::onEnabled() {
    if (isPlayOnAwake) Play();
}
// Places an object that is already playing at once, without waiting for the next frame.
void TransformMove::onStarted() { onFrame(); }

void TransformMove::Play() {
    isStopRequest = false;
    isPlaying = true;
    startTime = gameTime();
    if (isKeepStartPosition) startPosition = transform().position();
}

void TransformMove::onFrame() {
    if (!isPlaying) return;
    const float lapsedTime = gameTime() - startTime;
    // After 0.5 of 2 seconds the curve is read at 0.25.
    transform().setPosition(mix(startPosition, endPosition, speedCurve.at(lapsedTime / durationTime)));
    if (lapsedTime < durationTime) return;
    // A stop request lets the current round finish. With isKeepStartPosition the next round starts
    // where this one ended.
    if (isLoop && !isStopRequest) return Play();
    isPlaying = false;
    if (isAutoDestruction) ParticleTerminator::End(object());
}

REGISTER(TransformMove, ObjectAnimator) {
    FIELDS(startPosition, endPosition, isKeepStartPosition, speedCurve, durationTime, isAutoDestruction);
}

} // namespace game
