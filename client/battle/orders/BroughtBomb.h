#pragma once

#include "client/Game.h"

// A bomb on a hero of the story strikes the foes around him, too. So the player may take it to them: whoever is sent onto a foe
// with a bomb runs right up to him, also if he shoots or heals, and stays with him until it bursts.
namespace game {

class PlayerController;

bool bringsBomb(const PlayerController& hero);
// How far from its edge he strikes this unit.
float strikingRange(const PlayerController& hero, const PlayerController& target);

bool strikesFoes(const PlayerController& bearer, const PlayerController& foe); // where both stand now

} // namespace game
