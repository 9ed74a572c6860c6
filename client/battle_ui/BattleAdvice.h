#pragma once

#include <string>
#include <vector>

#include "client/Game.h"

namespace game {

class CharacterInformation;
struct ResultPendingInfo;

// What would have helped most in the battle that the player has just lost: another party, a skill, or the answer to the blow
// that has struck everybody. Empty if it was none of these.
std::string adviceOn(const ResultPendingInfo& result);

// Heroes at home for the places that were free in the party, the strongest first.
std::vector<Shared<CharacterInformation>> reservesFor(const ResultPendingInfo& result);

} // namespace game
