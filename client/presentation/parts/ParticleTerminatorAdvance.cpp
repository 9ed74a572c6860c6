/*
 * Waits for an effect to finish and then destroys its object. onCreated collects the particle
 * systems, meshes and longest trail time; PlzDestroy hides the meshes and stops the looping, so
 * that the particles can run out.
 */
#include "client/presentation/parts/ParticleTerminatorAdvance.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/draw/TrailRenderer.h"

namespace game {

void ParticleTerminatorAdvance::onCreated() {
    startTime = gameTime();
    for (auto* system : object().allBelow<ParticleSystem>()) ps.emplace_back(system);
    for (auto* renderer : object().allBelow<MeshRenderer>()) mr.emplace_back(renderer);
    for (auto* trail : object().allBelow<TrailRenderer>()) trailTime = std::max(trailTime, trail->duration);
}

void ParticleTerminatorAdvance::PlzDestroy() {
    // onFrame calls this again in each frame after the duration; only the first call has an
    // effect.
    if (std::exchange(isWaitingToEnd, true)) return;
    for (auto& renderer : mr) setEnabled(renderer, false);
    for (auto& system : ps)
        if (system) system->loops = false;
}

void ParticleTerminatorAdvance::onFrame() {
    if (terminateType == TERMINATE_TYPE::DURATION && gameTime() > startTime + duration) PlzDestroy();
    // Trails need PlzDestroy first, and then more than trailTime seconds to fade. Without trails,
    // only the particles count.
    if (trailTime >= 0) {
        if (!isWaitingToEnd) return;
        lapsedTime += frameTime();
        if (lapsedTime <= trailTime) return;
    }
    for (auto& system : ps)
        if (system && system->isPlaying()) return;
    object().destroy();
}

REGISTER(ParticleTerminatorAdvance, Component) {
    FIELDS(duration, terminateType);
    OPERATIONS(PlzDestroy);
}

} // namespace game
