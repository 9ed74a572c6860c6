#pragma once

#include "tools/picture/Wish.h"

namespace picture {

// Runs the battle wish.name, such as DUNGEON-1-3, until shortly before the picture. Sets wish.at to the seconds that
// are left. Returns false if wish.name is no battle.
bool showBattle(Wish& wish);

} // namespace picture
