#pragma once

#include "client/Game.h"

namespace game {

class PlayerController;

// Whose sign the player should heed first: the next blow on heroes that nobody is about to stop, or else somebody whom a
// touch helps, or a foe who soon helps his friends. Only this sign is large, and has a name. Null: there is none.
PlayerController* mostUrgent();
bool isOverHead(const PlayerController& urgent); // that sign, and not over a place that people can leave

} // namespace game
