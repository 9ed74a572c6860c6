#pragma once

#include <string>

#include "client/data/Enumerations.h"

namespace game {

// Every new level brings a few crystals. After this level, the crystals in the table are given in addition.
inline constexpr int lastPlainLevel = 40;

// A player level.
struct CUserExpData {
    int Level = 0;
    int NeedExp = 0; // experience to the next level
    int MaxKeyValue = 0; // highest number of dungeon keys
    REWARD_TYPE reward_0_type{}; // reward for reaching the level
    std::string reward_0_value_0;
    std::string reward_0_value_1;

    bool HasGift() const; // whether the level brings a gift by mail, in addition to the usual crystals
};

} // namespace game
