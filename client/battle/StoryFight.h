#pragma once

#include "client/Game.h"

namespace game {

class PlayerController;

// A fight of the three acts. The prologue has places and rules of its own, and other fights stay as they are.
bool isStoryFight();
bool isStoryHero(const PlayerController& unit); // whom the player leads in such a fight; not a summoned one

// The player has won this stage before, and knows what waits there.
bool isKnownStage();

} // namespace game
