/*
 * Gives the materials of all particle systems below the object the same queue at the start, hidden
 * systems included.
 */
#include "client/presentation/parts/SetRenderQueue.h"

#include "engine/core/Object.h"
#include "engine/draw/ParticleSystem.h"

namespace game {

void SetRenderQueue::onStarted() {
    for (auto* system : object().allBelow<ParticleSystem>(Hidden::Include))
        if (Material* material = system->ownMaterial()) material->setQueue(Queue);
}

REGISTER(SetRenderQueue, Component) { FIELDS(Queue); }

} // namespace game
