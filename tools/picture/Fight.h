#pragma once

#include "tools/picture/Wish.h"

namespace picture {

// Begins the battle wish.name, such as DUNGEON-1-3, and reduces wish.at by the seconds that the battle has already run.
// Returns false if wish.name is no battle.
bool showBattle(Wish& wish);

} // namespace picture
