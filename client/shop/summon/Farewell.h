#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

class CharacterInformation;

// What the player does with new heroes whom he doesn't want to keep. Used by all screens that show new heroes.
enum class Farewell { Sale, SoulStones };

// Asks the player whether the heroes shall leave, and shows what he gets for them. Returns false if he keeps them,
// can't pay for the soul stones, or would get none.
Task<bool> agreeTo(Farewell way, std::vector<Shared<CharacterInformation>> heroes);
// Sells the heroes or turns them into soul stones, without a question. Returns false, after a notice, if any remains.
Task<bool> carryOut(Farewell way, std::vector<Shared<CharacterInformation>> heroes);
// Returns the localised text about what the player gets.
std::string resultOf(Farewell way, const std::vector<Shared<CharacterInformation>>& heroes);

// Does all of the above for one hero, and shows the result in a message box. Kept: the player has not agreed. Refused:
// the server has not agreed. Left: the hero is gone.
enum class Outcome { Kept, Refused, Left };
Task<Outcome> sayFarewell(Farewell way, Shared<CharacterInformation> hero);

} // namespace game
