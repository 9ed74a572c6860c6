#pragma once

#include "client/Game.h"

// In story mode, a bomb on a hero also strikes the enemies around him, so the player can bring it to them. A hero with
// a bomb who is sent to an enemy runs right up to him, even a shooter or healer, and stays until the explosion.
namespace game {

class PlayerController;

bool bringsBomb(const PlayerController& hero);
// Returns the distance in metres, between the edges of both bodies, from which the hero strikes the target.
float strikingRange(const PlayerController& hero, const PlayerController& target);

// Whether the bearer's bomb would strike this enemy if it exploded now.
bool strikesFoes(const PlayerController& bearer, const PlayerController& foe);

} // namespace game
