/*
 * Paints the targets with the gradient's colour for the time since Play. Play notes the start and
 * runs onFrame at once, which leaves the targets alone until startDelay is over.
 */
#include "client/ui/parts/Widg_ColorAnimation.h"

#include "engine/core/Time.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Widget.h"

namespace game {

static float since(double start) { return gameTime() - start; }

void Widg_ColorAnimation::onEnabled() {
    if (isDelayTimeHidden) Paint({0, 0, 0, 0});
    if (isPlayOnAwake) Play();
}

void Widg_ColorAnimation::Play() {
    startTime = gameTime();
    bPlaying = true;
    onFrame();
}

void Widg_ColorAnimation::onFrame() {
    if (!bPlaying) return;
    const float t = (since(startTime) - startDelay) / durationTime;
    if (t < 0) return;
    // Moving the start makes the next round wait for startDelay again.
    if (t > 1 && isLoop) {
        startTime = gameTime();
        return;
    }
    // The frame that passes the end still paints once before the animation stops.
    bPlaying = t <= 1;
    Paint(colorGradient.at(t));
}

void Widg_ColorAnimation::Paint(Color color) {
    for (auto& widget : targets) setColor(widget, color);
}

REGISTER(Widg_ColorAnimation, Component) {
    FIELDS(targets, colorGradient, startDelay, durationTime, isDelayTimeHidden, isPlayOnAwake, isLoop);
    OPERATIONS(Play);
}

} // namespace game
