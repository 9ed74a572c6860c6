#pragma once

#include "client/Game.h"

// Who draws all blows in the story does it for some seconds, and holds up his shield meanwhile. Then his foes go back to
// whom they fought before, if he is near. Elsewhere they stay with him.
namespace game {

class PlayerController;

void turnTo(PlayerController& taunter, PlayerController& foe); // before the foe does
void holdShield(PlayerController& taunter);

} // namespace game
