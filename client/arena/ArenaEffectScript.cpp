/*
 * Restarts an effect by hiding its start object and showing it again a moment later, so that it
 * also begins anew while still running.
 */
#include "client/arena/ArenaEffectScript.h"

#include "engine/widgets/Set.h"

namespace game {

void ArenaEffectScript::Play() {
    setShown(ArenaEffectContainer, true);
    setShown(ArenaEffectStartObject, false);
    callLater("StartTimer", 0.01f);
}

void ArenaEffectScript::StartTimer() { setShown(ArenaEffectStartObject, true); }

REGISTER(ArenaEffectScript, Component) {
    FIELDS(ArenaEffectContainer, ArenaEffectStartObject);
    OPERATIONS(Play, StartTimer);
}

} // namespace game
