#pragma once

#include "client/Game.h"

namespace game {

struct UnitSign;

// Shows a sign on the dial of a template: its icon in "Icon" or, for a status, in "Status". "Gauge" fills until it happens.
// "Burst" is there for what a unit is about to do, and "Plate" for what lies on it, and
// "Stop" if a skill of the other side would stop it.
void showOnDial(Object& dial, const UnitSign& sign);

// What can be stopped, and what stops it, have the sign of a hand. A new player sees none before the guide has told him what
// it means, in the second stage at the latest.
bool isHandExplained();

} // namespace game
