#pragma once

#include <string>

#include "client/Game.h"
#include "client/data/Enumerations.h"

namespace game {

struct CItemSetInfo;

std::string ItemSetText(ITEM_SET set); // its bonus, in the player's language; throws for a set that the game lacks
// The chance of SetIgnoreDef in per cent for those who strike. They try it twice with each blow, and shooters once.
int chanceOfBlows(const CItemSetInfo& set);

} // namespace game
