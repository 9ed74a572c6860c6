#pragma once

#include "client/data/Enumerations.h"

namespace game {

// An act, and the argument of "Initialize" for panels that show one: its missions or its drops.
struct ActKey {
    WORLD_TYPE world{};
    int act = 1;
    DUNGEON_DIFFICULTY difficulty{};
};

} // namespace game
