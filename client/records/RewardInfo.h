#pragma once

#include <string>

#include "client/Game.h"
#include "client/data/Enumerations.h"

namespace game {

// One reward of a table row, a mail or a drop list. The meaning of the values depends on the type.
struct RewardInfo {
    REWARD_TYPE reward = REWARD_TYPE::NONE;
    std::string value0;
    std::string value1;
    std::string value2;
    std::string value3;
    std::string value4;
};

} // namespace game
