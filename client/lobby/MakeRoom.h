#pragma once

#include "client/data/Enumerations.h"
#include "engine/core/Task.h"

namespace game {

// Tells that this store of the player is full, and offers the way there. True: he takes it. Then the lobby closes the
// present screen and calls OpenInventoryOf.
Task<bool> wantsToMakeRoom(SLOT_TYPE full);

} // namespace game
