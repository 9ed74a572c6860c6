#pragma once

#include <array>

#include "client/Game.h"

namespace game {

class NewItemInformation;

// Draws a new stat for each option whose `isKept` is false. The option's levels do not change.
void ChangeOptions(NewItemInformation& item, const std::array<bool, 4>& isKept);

} // namespace game
