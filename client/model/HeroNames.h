#pragma once

#include <string>

namespace game {

class CharacterInformation;

std::string shortNameOf(const CharacterInformation& hero); // that of his first form, such as "Auri" for "Everlit Auri"

} // namespace game
