#pragma once

#include "client/Game.h"

namespace game {

struct GameVersion {
    static constexpr int Major = 1;
    static constexpr int Minor = 27;
};

} // namespace game
