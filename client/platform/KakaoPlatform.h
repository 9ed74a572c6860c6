#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

// The social platform. Desktop machines have no session of it.
class KakaoPlatform {
public:
    static Task<> LogoutProcess(); // ends when the player is logged out
};

} // namespace game
