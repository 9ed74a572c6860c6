#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

// The server settles the guilds' contributions at a given time. Meanwhile, this tells the player when that ends, and
// returns true: the caller must not send any request about guilds.
Task<bool> tellGuildInspection();

} // namespace game
