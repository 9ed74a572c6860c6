#pragma once

#include "client/Game.h"

// In the story, a taunt lasts some seconds, in which the taunter also takes less damage. Then each enemy returns to the
// unit that it fought before, if that is near. In other fights, enemies stay with the taunter.
namespace game {

class PlayerController;

void turnTo(PlayerController& taunter, PlayerController& enemy); // call before the enemy turns: notes whom it fights
void holdShield(PlayerController& taunter);

} // namespace game
