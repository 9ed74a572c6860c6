#include "client/ui/WidgColorController.h"

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/widgets/Widget.h"

namespace game {

static float since(double start) { return gameTime() - start; }

void WidgColorController::onEnabled() {
    Apply(0);
    if (bAutomaticPlay) Play(state, animationTime);
}

void WidgColorController::Play(STATE state, float animationTime) {
    this->state = state;
    this->animationTime = animationTime;
    animationStartTime = gameTime();
    isPlaying = true;
}

void WidgColorController::onFrame() {
    if (!isPlaying) return;
    const float passed = since(animationStartTime);
    isPlaying = passed <= animationTime;
    Apply(isPlaying ? passed / animationTime : 1);
}

void WidgColorController::Apply(float alpha) {
    if (state != STATE::FADE_IN) return;
    for (Widget* widget : object().allBelow<Widget>(Hidden::Include)) widget->setAlpha(alpha);
}

REGISTER(WidgColorController, Component) { FIELDS(bAutomaticPlay, state, animationTime); }

} // namespace game
