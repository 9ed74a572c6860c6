#pragma once

#include <string>

#include "client/Game.h"
#include "client/data/Enumerations.h"

namespace game {

std::string ItemSetText(ITEM_SET set); // its bonus, in the player's language; throws for a set that the game lacks

} // namespace game
