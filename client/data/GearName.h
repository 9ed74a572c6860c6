#pragma once

#include <string>

#include "client/data/Enumerations.h"

namespace game {

// The name of an item or a whetstone in the player's language: "Rare Cloak of the Hearth". Each set has a wording of its
// own, Text_ItemName_SetHP, for its name {0}, the thing {1} and its grade {2}.
std::string gearName(ITEM_SET set, const std::string& thing, ITEM_GRADE grade);

} // namespace game
