#include "client/presentation/parts/RelaySwitch.h"

#include "engine/core/Object.h"
#include "engine/core/Time.h"

namespace game {

void RelaySwitch::onEnabled() { startTime = gameTimeExact(); }

void RelaySwitch::onFrame() {
    if (gameTimeExact() < startTime + durationTime) return;
    object().hide();
    for (auto& target : targetObjects)
        if (target) target->show();
}

REGISTER(RelaySwitch, Component) { FIELDS(durationTime, targetObjects); }

} // namespace game
