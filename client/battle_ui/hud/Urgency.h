#pragma once

#include "client/Game.h"

namespace game {

class PlayerController;

// Returns the unit with the most urgent sign, usually the enemy who attacks next. Null: no sign is urgent.
PlayerController* mostUrgent();
bool isOverHead(const PlayerController& urgent); // the unit's sign is over its head, not over a place on the ground

} // namespace game
