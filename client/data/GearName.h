#pragma once

#include <string>

#include "client/data/Enumerations.h"

namespace game {

// Returns the name of an item or a grinder, such as "Rare Cloak of the Hearth". Each set has its own text for this, for
// example Text_ItemName_SetHP with the placeholders {0} for the set, {1} for `thing` and {2} for the grade.
std::string gearName(ITEM_SET set, const std::string& thing, ITEM_GRADE grade);

} // namespace game
