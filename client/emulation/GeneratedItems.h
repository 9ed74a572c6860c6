#pragma once

#include <array>

#include "client/Game.h"

namespace game {

class NewItemInformation;

// Draws other stats for the options of an item, except for those that are kept. Enhancements and grindings of an option
// count for its new stat.
void ChangeOptions(NewItemInformation& item, const std::array<bool, 4>& isKept);

} // namespace game
