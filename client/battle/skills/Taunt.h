#pragma once

#include "client/Game.h"

// In story mode, a hero's taunt lasts some seconds, in which the hero also takes less damage. Then each enemy returns
// to the unit that it fought before, if that unit is near. In other modes, enemies stay with the taunter.
namespace game {

class PlayerController;

// Remembers whom the enemy fights, so that it can return to that unit after the taunt. Call this before the enemy turns
// to the taunter.
void beginTaunt(PlayerController& taunter, PlayerController& enemy);
void holdShield(PlayerController& taunter);

} // namespace game
