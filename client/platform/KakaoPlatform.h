#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

// The social platform.
class KakaoPlatform {
public:
    static Task<> LogoutProcess(); // ends when the player is logged out
};

} // namespace game
