#pragma once

#include <array>

#include "client/Game.h"

namespace game {

class NewItemInformation;

// Draws a new stat for each option of the item whose `isKept` is false; it can be the same one again. The option keeps
// the number of its enhancements and whetstones, which raise the new stat.
void ChangeOptions(NewItemInformation& item, const std::array<bool, 4>& isKept);

} // namespace game
