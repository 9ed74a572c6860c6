#pragma once

#include <array>
#include <string>

#include "client/Game.h"

namespace game {

// The sentence with this key about a danger. {0} is the skill that helps, {1} the unit that is marked, {2} the hero whom the
// hand drags, or after a defeat the foe's skill, and {3} the only hero in danger. Whatever is not known becomes "somebody", or
// "a skill" in quotation marks: no sentence loses a word.
std::string dangerWords(const std::string& key, std::array<std::string, 4> values);

} // namespace game
