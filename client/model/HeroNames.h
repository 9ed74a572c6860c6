#pragma once

#include <string>

namespace game {

class CharacterInformation;

std::string shortNameOf(const CharacterInformation& hero); // name of the hero's first form: "Auri" for "Everlit Auri"

} // namespace game
