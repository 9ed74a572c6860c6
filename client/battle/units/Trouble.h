#pragma once

#include <vector>

#include "client/Game.h"

// Who of the party needs help, and against whom.
namespace game {

class PlayerController;

bool isInTrouble(const PlayerController& hero); // calls for help, while there is time for it

// Who needs help most: the one with the least health. Of several, the healer himself comes last. Null: nobody stands there.
PlayerController* worstOff(const std::vector<PlayerController*>& units, const PlayerController* healer = nullptr);
// Without those whom no heal reaches, unless there are no others.
std::vector<PlayerController*> healable(std::vector<PlayerController*> units);

// Who stands there and strikes him.
std::vector<PlayerController*> assailantsOf(const PlayerController& hero);

} // namespace game
