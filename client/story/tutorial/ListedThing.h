#pragma once

#include <string_view>

#include "client/Game.h"

namespace game {

// Returns the row of a list at which a step of the tutorial points. `thing` is the ID of a hero, a type of equipment
// such as SWORD, or empty for any row with a hero or item. Rows that the player has not selected yet come first. Null
// if no visible row fits.
Object* rowWith(std::string_view thing, const Object& rows);

} // namespace game
