#pragma once

#include <string_view>

#include "client/Game.h"

namespace game {

// The row of a list whose card shows what a lesson means: the hero with this number, equipment of this type such as SWORD,
// or anything if it is empty. What the player has not chosen yet comes first. Null if no visible row shows it.
Object* rowWith(std::string_view thing, const Object& rows);

} // namespace game
