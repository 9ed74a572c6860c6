#pragma once

#include <string>

#include "client/data/Enumerations.h"

namespace game {

// A level of the player.
struct CUserExpData {
    int Level = 0;
    int NeedExp = 0;     // fills this level
    int MaxKeyValue = 0; // cap of dungeon keys
    REWARD_TYPE reward_0_type{}; // for reaching the level
    std::string reward_0_value_0;
    std::string reward_0_value_1;
};

} // namespace game
