/*
 * Changes the opacity of a widget over time. Play records the start time and the current opacity,
 * and onFrame computes each value from these two, so a fade can begin at a partial opacity.
 */
#include "client/ui/StartFadeScript.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/widgets/TextureWidget.h"

namespace game {

void StartFadeScript::onCreated() { texture = object().component<TextureWidget>(); }

void StartFadeScript::onStarted() { Play(); }

float StartFadeScript::Play() {
    StartTime = gameTime();
    setEnabled(true);
    if (texture) from = Reverse ? std::max(texture->alpha(), 0.1f) : texture->alpha();
    if (Reverse && texture) texture->setAlpha(from);
    return 1 / Speed;
}

void StartFadeScript::onFrame() {
    const float way = (gameTime() - StartTime) * Speed, share = std::clamp(way, 0.f, 1.f);
    // With Speed 10, 0.05 seconds give a share of 0.5, so a fade from 1 is then at 0.5.
    if (texture) texture->setAlpha(Reverse ? from + (Most - from) * share : from * (1 - share));
    // The clamped share has already set the opacity to 0 here.
    if (way > 1 && !Reverse) setEnabled(false);
}

bool StartFadeScript::CompleteFadeOut() const { return texture && texture->alpha() >= 1; }

bool StartFadeScript::CompleteFadeIn() const { return !texture || texture->alpha() <= 0; }

REGISTER(StartFadeScript, Component) { FIELDS(Speed, Reverse); }

} // namespace game
