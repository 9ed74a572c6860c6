#pragma once

#include <string>

#include "client/data/Enumerations.h"

namespace game {

// Each new level brings the player a few crystals. Crystals in the table are this usual payment up to level 40, and an
// additional gift from level 41 on.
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
