#pragma once

#include "client/Game.h"

namespace game {

struct UnitSign;

// Shows a sign on a dial, whose parts are found by name, for example "Icon" and "Gauge".
void showOnDial(Object& dial, const UnitSign& sign);

// Whether the player knows the hand icon, which marks blows that a skill can stop.
bool isHandExplained();

} // namespace game
