#pragma once

#include "tests/client/net/GameServer.h"

namespace game {

// Gives the player heroes 1 to 3, items 11 to 16, runes 21 to 24 and grinders 31 and 32. Heroes 1 and 2 wear items 11
// to 14 and runes 21 and 22. Hero 2, item 15, rune 23 and both grinders are marked as new.
void givenBelongings(GameServer& server);

} // namespace game
