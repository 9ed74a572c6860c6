#pragma once

#include <array>
#include <string>

#include "client/Game.h"

namespace game {

// Returns the text with this key about a danger. The text contains these values:
//     {0} the skill that helps
//     {1} the unit that the tutorial marks
//     {2} the hero whom the player has to drag; after a defeat, the enemy's skill
//     {3} the hero whom an enemy is after
// An empty value becomes "somebody", or "a skill" if the value stands in quotation marks.
std::string dangerWords(const std::string& key, std::array<std::string, 4> values);

} // namespace game
