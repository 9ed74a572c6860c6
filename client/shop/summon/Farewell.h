#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

class CharacterInformation;

// What the player does with new heroes whom he doesn't want to keep. Used by all screens that show new heroes.
enum class Farewell { Sale, SoulStones };

// Asks the player whether he gives the heroes away, and shows what he gets for them. Returns false if he refuses, or if
// turning them into soul stones is locked, yields nothing or costs too much.
Task<bool> agreeTo(Farewell way, std::vector<Shared<CharacterInformation>> heroes);
// Sells the heroes or turns them into soul stones, without a question. If the server refuses, shows a notice and
// returns false.
Task<bool> carryOut(Farewell way, std::vector<Shared<CharacterInformation>> heroes);
// Returns the localised text about what the player gets.
std::string resultOf(Farewell way, const std::vector<Shared<CharacterInformation>>& heroes);

// Kept: no request was sent. Refused: the server refused. Left: the hero was sold or turned into soul stones.
enum class Outcome { Kept, Refused, Left };
// Asks the player, then sells the hero or turns him into soul stones, and shows what the player gets.
Task<Outcome> sayFarewell(Farewell way, Shared<CharacterInformation> hero);

} // namespace game
