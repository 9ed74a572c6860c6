#pragma once

#include "client/data/Enumerations.h"
#include "engine/core/Task.h"

namespace game {

const char* textOfFull(SLOT_TYPE store); // key of a text such as "Your bag is full."
// Tells the player that a storage, such as the bag, is full, and offers to open it if `isInReach` is true. If the
// result is true, the caller must open the storage, for example with the lobby's OpenInventoryOf.
Task<bool> wantsToMakeRoom(SLOT_TYPE full, bool isInReach = true);

} // namespace game
