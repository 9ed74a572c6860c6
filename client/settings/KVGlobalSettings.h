#pragma once

#include "client/Game.h"

namespace game {

// Switches for the whole game, set by answers of the server.
struct KVGlobalSettings {
    static inline bool ARENA_AUTOMODE = true; // true: players cannot turn off automatic play in the arena
};

} // namespace game
