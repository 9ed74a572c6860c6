#pragma once

#include <string>
#include <vector>

#include "client/data/Enumerations.h"

namespace game {

struct RewardInfo;

// The rewards of a table row: up to three.
struct ThreeRewards {
    REWARD_TYPE reward_0_type{};
    std::string reward_0_value_0, reward_0_value_1;
    REWARD_TYPE reward_1_type{};
    std::string reward_1_value_0, reward_1_value_1;
    REWARD_TYPE reward_2_type{};
    std::string reward_2_value_0, reward_2_value_1;

    std::vector<RewardInfo> AllRewards() const; // always three; unused ones have the type NONE
    std::vector<RewardInfo> REWARD_INFOS() const; // without empty rewards
};

} // namespace game
