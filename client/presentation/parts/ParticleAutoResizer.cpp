/*
 * Works out one factor at the start and multiplies the start size of all particle systems below
 * the object by it, hidden ones included.
 */
#include "client/presentation/parts/ParticleAutoResizer.h"

#include "engine/core/Object.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/ParticleSystem.h"

namespace game {

void ParticleAutoResizer::onStarted() {
    float size = 1;
    if (scaleTargetObject) {
        size = scaleTargetObject->transform().localScale().x;
    } else if (Graphics::height() > 0) {
        const float wanted = minimumAspect.x / minimumAspect.y;
        const float aspect = static_cast<float>(Graphics::width()) / static_cast<float>(Graphics::height());
        // A 960 by 720 screen has an aspect of 1.33 against the wanted 1.78, so the factor is
        // 0.75. Wider screens keep 1.
        if (aspect < wanted) size = aspect / wanted;
    }
    for (auto* system : object().allBelow<ParticleSystem>(Hidden::Include)) system->startSize *= size;
}

REGISTER(ParticleAutoResizer, Component) { FIELDS(scaleTargetObject, minimumAspect); }

} // namespace game
