#pragma once

#include <string>

#include "client/Game.h"
#include "client/data/Enumerations.h"

namespace game {

// One reward line of a table, a mail or a stage's drop list. What the values mean depends on the kind.
struct RewardInfo {
    REWARD_TYPE reward = REWARD_TYPE::NONE;
    std::string value0;
    std::string value1;
    std::string value2;
    std::string value3;
    std::string value4;
};

} // namespace game
