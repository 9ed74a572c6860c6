#pragma once

#include "client/Game.h"

namespace game {

struct UnitSign;

// Shows a sign on a dial. The parts of the dial are found by name: "Icon", or "Status" for the icon of a status;
// "Gauge", which fills until the blow or explosion; "Burst" behind the sign of a blow, "Plate" behind the sign of
// something that the unit carries, such as a bomb; and the hand "Stop", if a skill can stop the blow.
void showOnDial(Object& dial, const UnitSign& sign);

// Whether the player knows the hand icon, which marks blows that a skill can stop.
bool isHandExplained();

} // namespace game
