#pragma once

#include <string>

#include "client/Game.h"
#include "client/data/Enumerations.h"

namespace game {

struct CItemSetInfo;

std::string ItemSetText(ITEM_SET set); // the set's bonus in the player's language; throws if the set is unknown
// Returns the chance in per cent that a melee hit ignores defence because of the set SetIgnoreDef. A melee hit gets two
// tries with the set's chance, so it succeeds more often than a shot, which gets one.
int meleeIgnoreDefChance(const CItemSetInfo& set);

} // namespace game
