#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "client/data/Enumerations.h"

namespace game {

class CSVReader;
struct RewardInfo;

// The rewards of a table row: up to three.
struct ThreeRewards {
    REWARD_TYPE reward_0_type{};
    std::string reward_0_value_0, reward_0_value_1;
    REWARD_TYPE reward_1_type{};
    std::string reward_1_value_0, reward_1_value_1;
    REWARD_TYPE reward_2_type{};
    std::string reward_2_value_0, reward_2_value_1;

    // {0} in the name of a column is the number of the reward, {1} that of the value.
    void ReadRewards(const CSVReader& csv, int row, std::string_view type = "reward_{0}_type",
                     std::string_view value = "reward_{0}_value_{1}");
    std::vector<RewardInfo> AllRewards() const; // three, also those of the kind NONE
    std::vector<RewardInfo> REWARD_INFOS() const; // without empty rewards
};

} // namespace game
