#pragma once

#include "client/Game.h"

namespace game {

struct UnitSign;

// Shows a sign on the dial of a template: its icon in "Icon" or, for a status, in "Status". "Gauge" fills until it happens.
// "Burst" is there for what a unit is about to do, and "Plate" for what lies on it, and
// "Stop" if a skill of the other side would stop it.
void showOnDial(Object& dial, const UnitSign& sign);

} // namespace game
