/*
 * Multiplies both widths of the trails below the object, hidden ones included. Calls build on each
 * other: a factor of 2 given twice makes them four times as wide.
 */
#include "client/presentation/parts/ParticleScaler2.h"

#include "engine/core/Object.h"
#include "engine/draw/TrailRenderer.h"

namespace game {

void ParticleScaler2::ScaleTrailRenderers(float factor) {
    for (auto* trail : object().allBelow<TrailRenderer>(Hidden::Include)) {
        trail->startWidth *= factor;
        trail->endWidth *= factor;
    }
}

REGISTER(ParticleScaler2, Component) { OPERATIONS(ScaleTrailRenderers); }

} // namespace game
