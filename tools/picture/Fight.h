#pragma once

#include "tools/picture/Wish.h"

namespace picture {

// Begins the battle that the wish names, such as DUNGEON-1-3, and takes the time that has passed in it from wish.at.
// Returns false, and does nothing, if this is no name of a stage.
bool showBattle(Wish& wish);

} // namespace picture
