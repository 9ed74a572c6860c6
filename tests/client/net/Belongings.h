#pragma once

#include "tests/client/net/GameServer.h"

namespace game {

// Heroes 1 to 3, of whom 1 and 2 wear items 11 to 14 and runes 21 and 22; what lies in the bag has higher
// numbers. Grinders 31 and 32, new ones all of them, as are hero 2, item 15 and rune 23.
void givenBelongings(GameServer& server);

} // namespace game
