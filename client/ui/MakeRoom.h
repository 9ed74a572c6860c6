#pragma once

#include "client/data/Enumerations.h"
#include "engine/core/Task.h"

namespace game {

const char* textOfFull(SLOT_TYPE store); // the key of "Your bag is full."
// Tells that this store of the player is full, and offers the way there if the caller has one. True: he takes it, and the
// caller leads him there: the lobby has OpenInventoryOf.
Task<bool> wantsToMakeRoom(SLOT_TYPE full, bool isInReach = true);

} // namespace game
