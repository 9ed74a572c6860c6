#pragma once

#include "client/data/Enumerations.h"
#include "engine/core/Task.h"

namespace game {

// Sells the player places for items, grinders or runes, at the next price of the table. False: he has not bought any.
Task<bool> BuyPlaces(SLOT_TYPE type);

} // namespace game
