#pragma once

#include "client/Game.h"

namespace game {

// Switches for the whole game, set by answers of the server.
struct KVGlobalSettings {
    static inline bool ARENA_AUTOMODE = true; // arena battles run in automatic play
};

} // namespace game
