#pragma once

#include "tools/picture/Wish.h"

namespace picture {

// Begins the battle that the wish names, such as DUNGEON-1-3, and subtracts from wish.at the seconds that the battle
// has already run. Returns false, and does nothing, if this is no name of a stage.
bool showBattle(Wish& wish);

} // namespace picture
