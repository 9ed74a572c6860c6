#pragma once

#include <string>

#include "client/data/Enumerations.h"

namespace game {

// Returns the localised name of an item or grinder, for example "Rare Cloak of the Hearth" if `thing` is "Cloak".
std::string gearName(ITEM_SET set, const std::string& thing, ITEM_GRADE grade);

} // namespace game
