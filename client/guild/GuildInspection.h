#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

// Returns whether the server is settling the guilds' contributions now. If so, tells the player when that ends, and the
// caller must not send any request about guilds.
Task<bool> tellGuildInspection();

} // namespace game
