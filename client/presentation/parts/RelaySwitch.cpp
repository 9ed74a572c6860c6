/*
 * Takes the time whenever it is enabled, and makes the switch in the first frame in which
 * durationTime has been reached.
 */
#include "client/presentation/parts/RelaySwitch.h"

#include "engine/core/Object.h"
#include "engine/core/Time.h"

namespace game {

void RelaySwitch::onEnabled() { startTime = gameTime(); }

void RelaySwitch::onFrame() {
    if (gameTime() < startTime + durationTime) return;
    object().hide();
    for (auto& target : targetObjects)
        if (target) target->show();
}

REGISTER(RelaySwitch, Component) { FIELDS(durationTime, targetObjects); }

} // namespace game
