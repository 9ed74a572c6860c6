#pragma once

#include <string>

#include "client/data/Enumerations.h"

namespace game {

// Up to this level, crystals in the table are no extra gift: each new level brings them anyway.
inline constexpr int lastPlainLevel = 40;

// A player level.
struct CUserExpData {
    int Level = 0;
    int NeedExp = 0; // experience to the next level
    int MaxKeyValue = 0; // highest number of dungeon keys
    REWARD_TYPE reward_0_type{}; // reward for reaching the level
    std::string reward_0_value_0;
    std::string reward_0_value_1;

    bool HasGift() const; // whether it brings a gift by mail, beside the usual crystals
};

} // namespace game
