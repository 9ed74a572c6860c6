#pragma once

#include <string>

#include "client/Game.h"

namespace game {

struct ResultPendingInfo;

// What would have helped most in the battle that the player has just lost: another party, a skill, or the answer to the blow
// that has struck everybody. Empty if it was none of these.
std::string adviceOn(const ResultPendingInfo& result);

} // namespace game
