#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

// While the server is calculating the guilds' contributions, shows a message and returns true. The caller must not send
// guild requests then.
Task<bool> tellGuildInspection();

} // namespace game
