/*
 * Overwrites the start size of each listed system with size, so repeated calls give the same
 * result.
 */
#include "client/presentation/parts/ParticleScaler.h"

#include "engine/draw/ParticleSystem.h"

namespace game {

void ParticleScaler::UpdateSize() {
    for (auto& system : ps)
        if (system) system->startSize = size;
}

REGISTER(ParticleScaler, Component) {
    FIELDS(size, ps);
    OPERATIONS(UpdateSize);
}

} // namespace game
