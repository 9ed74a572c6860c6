#pragma once

#include "client/Game.h"

namespace game {

class PlayerController;

// Returns the unit whose sign the player should react to first: the unit whose blow or bomb strikes heroes next, unless
// a hero is about to stop that. If nothing threatens the heroes: a unit that a touch helps, or an enemy who will soon
// help his friends. Only this unit's sign is large, and has a name. Null: there is no such unit.
PlayerController* mostUrgent();
bool isOverHead(const PlayerController& urgent); // the unit's sign is over its head, not over a place on the ground

} // namespace game
