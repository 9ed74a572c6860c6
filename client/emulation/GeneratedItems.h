#pragma once

#include <array>

#include "client/Game.h"

namespace game {

class NewItemInformation;

// Draws a new stat for each option that is not kept; this can be the old stat again. The option keeps its levels from
// enhancements and whetstones.
void ChangeOptions(NewItemInformation& item, const std::array<bool, 4>& isKept);

} // namespace game
