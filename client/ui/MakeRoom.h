#pragma once

#include "client/data/Enumerations.h"
#include "engine/core/Task.h"

namespace game {

const char* textOfFull(SLOT_TYPE store); // key of a text such as "Your bag is full."
// Tells the player that a storage, such as the bag, is full. isInReach: the player can open the storage from here, so a
// button offers it. Returns true if the player accepts: the caller then opens the storage, for example with the lobby's
// OpenInventoryOf.
Task<bool> wantsToMakeRoom(SLOT_TYPE full, bool isInReach = true);

} // namespace game
