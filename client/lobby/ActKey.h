#pragma once

#include "client/data/Enumerations.h"

namespace game {

// Identifies an act, a part of the story with eight stages. The panels that show an act's missions or drops get an
// ActKey as the argument of "Initialize".
struct ActKey {
    WORLD_TYPE world{};
    int act = 1;
    DUNGEON_DIFFICULTY difficulty{};
};

} // namespace game
