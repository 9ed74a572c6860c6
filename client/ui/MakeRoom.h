#pragma once

#include "client/data/Enumerations.h"
#include "engine/core/Task.h"

namespace game {

const char* textOfFull(SLOT_TYPE store); // key of a text such as "Your bag is full."
// Tells the player that this store is full. If isInReach is true, also offers to open it, and returns true if the
// player accepts: then the caller opens it, for example with the lobby's OpenInventoryOf.
Task<bool> wantsToMakeRoom(SLOT_TYPE full, bool isInReach = true);

} // namespace game
