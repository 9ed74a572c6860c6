#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

// Once a day the guild's books are closed for a while. Then this tells the player until when. Returns whether they are
// closed: nothing may be sent to the server in that time.
Task<bool> tellGuildInspection();

} // namespace game
