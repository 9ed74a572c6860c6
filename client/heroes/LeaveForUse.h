#pragma once

#include "client/model/HeroUse.h"
#include "engine/core/Task.h"

namespace game {

// A hero who is to be consumed or sold has to leave his parties and favourite sets first. Asks the player, and does it.
// False: he defends the arena or the guild, the player has refused, or the server has. A party that he has left by then
// stays without him.
Task<bool> LeaveForUse(int64_t id, HeroUse use);

} // namespace game
