#pragma once

#include "client/data/Enumerations.h"

namespace game {

// An act of a world; the argument with which panels about it are opened.
struct ActKey {
    WORLD_TYPE world{};
    int act = 1;
    DUNGEON_DIFFICULTY difficulty{};
};

} // namespace game
