#pragma once

#include "client/Game.h"
#include "engine/core/Class.h"

namespace game {

struct UserPlayData;

// The report of the current battle for the server: who fought, with what, and how it went. Null without a battle.
Shared<UserPlayData> BuildPlayData();

} // namespace game
