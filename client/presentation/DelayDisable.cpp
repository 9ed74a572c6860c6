/*
 * Hides an object after a delay that starts afresh, with any pending call cancelled, whenever the
 * object is enabled.
 */
#include "client/presentation/DelayDisable.h"

#include "engine/core/Object.h"

namespace game {

void DelayDisable::onEnabled() {
    cancelCalls("OnDisable");
    callLater("OnDisable", Delay);
}

void DelayDisable::OnDisable() { object().hide(); }

REGISTER(DelayDisable, Component) {
    FIELDS(Delay);
    OPERATIONS(OnDisable);
}

} // namespace game
