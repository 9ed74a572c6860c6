#include "client/presentation/TransformMove.h"

#include "client/presentation/ParticleTerminator.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"

namespace game {

void TransformMove::onEnabled() {
    if (isPlayOnAwake) Play();
}
void TransformMove::onStarted() { onFrame(); }

void TransformMove::Play() {
    isStopRequest = false;
    isPlaying = true;
    startTime = gameTimeExact();
    if (isKeepStartPosition) startPosition = transform().position();
}

void TransformMove::onFrame() {
    if (!isPlaying) return;
    const auto lapsedTime = static_cast<float>(gameTimeExact() - startTime);
    transform().setPosition(mix(startPosition, endPosition, speedCurve.at(lapsedTime / durationTime)));
    if (lapsedTime < durationTime) return;
    if (isLoop && !isStopRequest) return Play();
    isPlaying = false;
    if (isAutoDestruction) ParticleTerminator::End(object());
}

REGISTER(TransformMove, ObjectAnimator) {
    FIELDS(startPosition, endPosition, isKeepStartPosition, speedCurve, durationTime, isAutoDestruction);
}

} // namespace game
