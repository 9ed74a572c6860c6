#pragma once

#include <string>

#include "client/data/Enumerations.h"

namespace game {

// Returns the name of an item or a whetstone in the player's language, such as "Rare Cloak of the Hearth". The wording
// depends on the set: Text_ItemName_SetHP has the placeholders {0} for the set, {1} for `thing` and {2} for the grade.
std::string gearName(ITEM_SET set, const std::string& thing, ITEM_GRADE grade);

} // namespace game
