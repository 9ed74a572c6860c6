#pragma once

#include "client/Game.h"

namespace game {

// Switches that servers set for the whole game.
struct KVGlobalSettings {
    static inline bool ARENA_AUTOMODE = true; // arena battles play by themselves
};

} // namespace game
