#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

class CharacterInformation;

// What the player does with new heroes whom he doesn't want to keep. All cards that show new heroes use it.
enum class Farewell { Sale, SoulStones };

// Asks the player, with what he gets. False: he keeps them, or can't pay for the soul stones.
Task<bool> agreeTo(Farewell way, std::vector<Shared<CharacterInformation>> heroes);
// Returns whether the heroes have left. If not, the player has been told.
Task<bool> carryOut(Farewell way, std::vector<Shared<CharacterInformation>> heroes);
std::string resultOf(Farewell way, const std::vector<Shared<CharacterInformation>>& heroes); // a ready text

// All of it, with the result in a box. Kept: nothing has happened.
enum class Outcome { Kept, Refused, Left };
Task<Outcome> sayFarewell(Farewell way, Shared<CharacterInformation> hero);

} // namespace game
