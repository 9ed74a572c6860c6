/*
 * Turns the flat reward columns of a table row into a list of RewardInfo; REWARD_INFOS filters the
 * list that AllRewards builds.
 */
#include "client/data/ThreeRewards.h"

#include "client/records/RewardInfo.h"
#include "engine/core/Class.h"

namespace game {

std::vector<RewardInfo> ThreeRewards::AllRewards() const {
    return {{reward_0_type, reward_0_value_0, reward_0_value_1},
            {reward_1_type, reward_1_value_0, reward_1_value_1},
            {reward_2_type, reward_2_value_0, reward_2_value_1}};
}

std::vector<RewardInfo> ThreeRewards::REWARD_INFOS() const {
    std::vector<RewardInfo> rewards = AllRewards();
    // Removal closes the gaps, so an index here can differ from the column's number: if reward_0
    // is empty, reward_1 comes first.
    std::erase_if(rewards, [](auto& reward) { return reward.reward == REWARD_TYPE::NONE; });
    return rewards;
}

RECORD(ThreeRewards) {
    FIELDS(reward_0_type, reward_0_value_0, reward_0_value_1, reward_1_type, reward_1_value_0, reward_1_value_1,
           reward_2_type, reward_2_value_0, reward_2_value_1);
}

} // namespace game
