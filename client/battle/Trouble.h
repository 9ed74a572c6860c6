#pragma once

#include <vector>

#include "client/Game.h"

// Who of the party needs help, and against whom.
namespace game {

class PlayerController;

bool isInTrouble(const PlayerController& hero); // calls for help, and is red

// Who needs help most, for the words on the screen, for healers and for Auto: the one with the least health. A healer passes
// over whom no heal reaches, and comes last himself. Null: nobody stands there.
PlayerController* worstOff(std::vector<PlayerController*> units, const PlayerController* healer = nullptr);

// Who stands there and strikes him.
std::vector<PlayerController*> assailantsOf(const PlayerController& hero);

} // namespace game
