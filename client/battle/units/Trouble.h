#pragma once

#include <vector>

#include "client/Game.h"

// Which heroes need help, and against whom.
namespace game {

class PlayerController;

bool isInTrouble(const PlayerController& hero); // he is alive, but has so little health that he calls for help

// Returns the unit with the smallest share of its health, or null if the list is empty. Summoned units and totems are
// returned only if the list has nobody else. Among units with equal shares, the healer himself comes last.
PlayerController* worstOff(const std::vector<PlayerController*>& units, const PlayerController* healer = nullptr);
// Leaves out the units that cannot be healed now, unless that would leave nobody.
std::vector<PlayerController*> healable(std::vector<PlayerController*> units);

// Returns the enemies that stand in reach of the hero and attack him.
std::vector<PlayerController*> assailantsOf(const PlayerController& hero);

} // namespace game
