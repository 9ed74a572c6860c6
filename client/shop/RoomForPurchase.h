#pragma once

#include "client/data/Enumerations.h"
#include "engine/core/Task.h"

namespace game {

// Tells the player that this storage is full, and opens it if he wants to make room. Returns whether it was opened.
// Works on all pages of the crystal shop.
Task<bool> offerToMakeRoom(SLOT_TYPE full);

} // namespace game
