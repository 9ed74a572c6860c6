/*
 * Limits the life of an effect: the whole object is destroyed once totalDurationTime has passed
 * since onStarted, or earlier through EffectManager_Destroy. Single parts can be ended before that
 * through their ParticleTerminator.
 */
#include "client/presentation/parts/Effect_Manager.h"

#include "client/presentation/ParticleTerminator.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"

namespace game {

void Effect_Manager::onStarted() { startTime = gameTime(); }

void Effect_Manager::onFrame() {
    if (gameTime() > startTime + totalDurationTime) object().destroy();
}

void Effect_Manager::EffectManager_DestroyParticle(int index) {
    const auto place = static_cast<size_t>(index);
    // A negative index, one past the end or an empty entry gives null, and the call then does
    // nothing.
    const Object* part = index >= 0 && place < particleList.size() ? particleList[place].get() : nullptr;
    if (auto* life = part ? part->component<ParticleTerminator>() : nullptr) life->PlzDestroy();
}

void Effect_Manager::EffectManager_Destroy() { object().destroy(); }

REGISTER(Effect_Manager, Component) {
    FIELDS(totalDurationTime, particleList);
    OPERATIONS(EffectManager_DestroyParticle, EffectManager_Destroy);
}

} // namespace game
