#pragma once

#include <array>

#include "client/Game.h"

namespace game {

class NewItemInformation;

// Draws a new stat for each option of the item whose `isKept` is false; the old stat can be drawn again. The
// enhancements and whetstones that the option has had raise the new stat.
void ChangeOptions(NewItemInformation& item, const std::array<bool, 4>& isKept);

} // namespace game
