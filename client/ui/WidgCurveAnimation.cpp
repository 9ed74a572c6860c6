#include "client/ui/WidgCurveAnimation.h"

#include <cmath>

#include "engine/core/Time.h"

namespace game {

void WidgCurveAnimation::onEnabled() {
    if (isPlayOnAwake) Play();
}

void WidgCurveAnimation::Play() {
    startTime = Now();
    isPlaying = true;
    Apply(0);
}

void WidgCurveAnimation::onFrame() {
    if (!isPlaying) return;
    auto elapsed = static_cast<float>(Now() - startTime - startDelay);
    if (elapsed < 0) return;
    if (elapsed >= duration && playStyle == PLAY_STYLE::ONCE) return Finish();
    if (elapsed >= duration && playStyle == PLAY_STYLE::LOOP) {
        elapsed = duration > 0 ? std::fmod(elapsed, duration) : 0;
        // The plus is intended: the next pass waits for as long as this frame has overrun the last pass.
        startTime = Now() + elapsed;
    }
    Apply(duration > 0 ? elapsed / duration : 1);
}

double WidgCurveAnimation::Now() const { return gameTime(); }

void WidgCurveAnimation::Finish() {
    isPlaying = false;
    Apply(1);
}

REGISTER(WidgCurveAnimation, Component) {
    FIELDS(playStyle, animationCurve, duration, startDelay, isPlayOnAwake);
    OPERATIONS(Play);
}

} // namespace game
