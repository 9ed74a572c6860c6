#pragma once

#include "client/Game.h"

// What the player has touched comes: neither the hero who is to cast it nor the friend for whom it is falls before.
namespace game {

class PlayerController;
class Skill;

void awaitHelp(Skill& skill); // it has a target
bool awaitsHelp(const PlayerController& hero);

} // namespace game
