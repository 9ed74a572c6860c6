/*
 * Colours copies of the targets' materials along a gradient. The first enabling makes the copies
 * and hands them to the widgets; from then on, onFrame writes only to the copies.
 */
#include "client/ui/parts/Widg_TextureMaterialColorAnimation.h"

#include <utility>

#include "engine/core/Time.h"
#include "engine/draw/Material.h"
#include "engine/widgets/TextureWidget.h"

namespace game {

static float since(double start) { return gameTime() - start; }

Widg_TextureMaterialColorAnimation::Widg_TextureMaterialColorAnimation() = default;

Widg_TextureMaterialColorAnimation::~Widg_TextureMaterialColorAnimation() = default;

void Widg_TextureMaterialColorAnimation::onEnabled() {
    // Done once, or each enabling would copy the copies.
    if (!std::exchange(isStarted, true))
        for (auto& widget : targets) {
            if (!widget || !widget->material || !widget->material->has(propname)) continue;
            own.push_back(widget->material->copy());
            // The widget refers to the material itself, which stays where it is when the vector
            // grows.
            widget->material = *own.back();
        }
    if (isPlayOnAwake) Play();
}

void Widg_TextureMaterialColorAnimation::Play() {
    startTime = gameTime();
    bPlaying = true;
    onFrame();
}

void Widg_TextureMaterialColorAnimation::onFrame() {
    if (!bPlaying) return;
    const float t = since(startTime) / durationTime;
    // The colour for this last t is still set below, both before a stop and before the next round.
    if (t >= 1) {
        startTime = gameTime();
        bPlaying = isLoop;
    }
    const Color c = colorGradient.at(t);
    for (auto& material : own)
        material->set(propname, Color{c.r * intensity, c.g * intensity, c.b * intensity, c.a * intensity});
}

REGISTER(Widg_TextureMaterialColorAnimation, Component) {
    FIELDS(targets, colorGradient, durationTime, intensity, isPlayOnAwake, isLoop, propname);
    OPERATIONS(Play);
}

} // namespace game
