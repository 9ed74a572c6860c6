#pragma once

#include "client/data/Enumerations.h"
#include "engine/core/Task.h"

namespace game {

// Offers to sell the player more slots for items, grinders or runes. Returns whether he has bought them.
Task<bool> BuyPlaces(SLOT_TYPE type);

} // namespace game
