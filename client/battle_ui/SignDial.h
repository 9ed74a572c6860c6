#pragma once

#include "client/Game.h"

namespace game {

struct UnitSign;

// Shows a sign on the dial of a template: its icon in "Icon" or, for a status, in "Status". "Gauge" fills until it happens, and
// "Burst" is there for dangers.
void showOnDial(Object& dial, const UnitSign& sign);

} // namespace game
