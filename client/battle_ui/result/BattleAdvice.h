#pragma once

#include <string>
#include <vector>

#include "client/Game.h"

namespace game {

class CharacterInformation;
class PlayerController;
struct ResultPendingInfo;

// What would have helped most in the battle that the player has just lost: another party, a skill, or the answer to the blow
// that has struck everybody. Empty if it was none of these.
std::string adviceOn(const ResultPendingInfo& result);

// A line for the player after a lost battle: how much health the last enemy had left, or else whom to strike first. It gets the
// strongest one and the number of those who still stand.
std::string whatWasMissing(const PlayerController& strongest, size_t left);

// Heroes at home for the places that were free in the party, the strongest first.
std::vector<Shared<CharacterInformation>> reservesFor(const ResultPendingInfo& result);

} // namespace game
