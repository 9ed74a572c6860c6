#pragma once

#include <array>
#include <string>

#include "client/Game.h"

namespace game {

// Returns the text with this key about a danger. The values replace {0} to {3}: the skill that helps, the marked unit,
// the hero whom the tutorial's hand drags (after a defeat: the enemy's skill), and the only hero in danger. An empty
// value becomes "somebody", or "a skill" where the text has quotation marks.
std::string dangerWords(const std::string& key, std::array<std::string, 4> values);

} // namespace game
