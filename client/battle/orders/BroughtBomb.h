#pragma once

#include "client/Game.h"

// A bomb is a status that explodes when its time is over. In story mode, a bomb on a hero also strikes the enemies
// around him, so the player can send him to an enemy with it. Such a hero runs right up to the enemy, even if he is a
// shooter or a healer, and stays until the explosion.
namespace game {

class PlayerController;

bool bringsBomb(const PlayerController& hero);
// Returns the distance in metres, between the edges of both bodies, from which the hero strikes the target.
float strikingRange(const PlayerController& hero, const PlayerController& target);

// Whether the bearer's bomb would strike this enemy if it exploded now.
bool bombReaches(const PlayerController& bearer, const PlayerController& foe);

} // namespace game
