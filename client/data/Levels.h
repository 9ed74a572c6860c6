#pragma once

#include <string>

#include "client/data/Enumerations.h"

namespace game {

// Up to this level, a CASH reward in the table is the usual reward for a new level. At higher levels, it is an
// additional gift.
inline constexpr int lastPlainLevel = 40;

// A player level.
struct CUserExpData {
    int Level = 0;
    int NeedExp = 0; // experience to the next level
    int MaxKeyValue = 0; // dungeon keys refill up to this number
    REWARD_TYPE reward_0_type{}; // reward for reaching the level
    std::string reward_0_value_0;
    std::string reward_0_value_1;

    bool HasGift() const; // whether the level brings a gift by mail, in addition to the usual crystals
};

} // namespace game
