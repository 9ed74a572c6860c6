#pragma once

#include "client/Game.h"

namespace game {

class PlayerController;

// Returns the unit with the most urgent sign, or null. The next attack on heroes comes first, unless a hero is on his
// way to stop it. Then come units that a touch would help, and enemies who are about to help their friends.
PlayerController* mostUrgent();
bool isOverHead(const PlayerController& urgent); // the unit's sign is over its head, not over a place on the ground

} // namespace game
