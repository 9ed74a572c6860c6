#pragma once

#include "tools/picture/Wish.h"

namespace picture {

// Does nothing and returns false unless the name is that of a stage, such as DUNGEON-1-3.
bool showBattle(Wish& wish);

} // namespace picture
