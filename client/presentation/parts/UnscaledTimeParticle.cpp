/*
 * Advances the object's particle system by real time while game time stands almost still.
 */
#include "client/presentation/parts/UnscaledTimeParticle.h"

#include "engine/core/Object.h"
#include "engine/core/Time.h"
#include "engine/draw/ParticleSystem.h"

namespace game {

void UnscaledTimeParticle::onFrame() {
    // From a time scale of 0.01 upwards, this component adds nothing to the system's own progress.
    if (timeScale() >= 0.01f) return;
    if (auto* system = object().component<ParticleSystem>()) system->advance(realFrameTime());
}

REGISTER(UnscaledTimeParticle, Component) {}

} // namespace game
