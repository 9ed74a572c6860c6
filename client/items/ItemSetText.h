#pragma once

#include <string>

#include "client/Game.h"
#include "client/data/Enumerations.h"

namespace game {

struct CItemSetInfo;

std::string ItemSetText(ITEM_SET set); // the set's bonus in the player's language; throws if the set is unknown
// Returns the chance in per cent that a melee hit ignores defence, for the set SetIgnoreDef. A melee hit draws twice
// with the set's chance, a shot only once.
int chanceOfBlows(const CItemSetInfo& set);

} // namespace game
