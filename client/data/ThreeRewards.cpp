#include "client/data/ThreeRewards.h"

#include "client/data/CSVReader.h"
#include "client/records/RewardInfo.h"
#include "engine/base/Format.h"

namespace game {

void ThreeRewards::ReadRewards(const CSVReader& csv, int row, std::string_view type, std::string_view value) {
    const struct {
        REWARD_TYPE& type;
        std::string &value0, &value1;
    } rewards[] = {{reward_0_type, reward_0_value_0, reward_0_value_1},
                   {reward_1_type, reward_1_value_0, reward_1_value_1},
                   {reward_2_type, reward_2_value_0, reward_2_value_1}};
    for (int number = 0; auto& reward : rewards) {
        reward.type = csv.GetDataEnum<REWARD_TYPE>(row, format(type, number));
        reward.value0 = csv.GetData(row, format(value, number, 0));
        reward.value1 = csv.GetData(row, format(value, number, 1));
        number++;
    }
}

std::vector<RewardInfo> ThreeRewards::AllRewards() const {
    return {{reward_0_type, reward_0_value_0, reward_0_value_1},
            {reward_1_type, reward_1_value_0, reward_1_value_1},
            {reward_2_type, reward_2_value_0, reward_2_value_1}};
}

std::vector<RewardInfo> ThreeRewards::REWARD_INFOS() const {
    std::vector<RewardInfo> rewards = AllRewards();
    std::erase_if(rewards, [](auto& reward) { return reward.reward == REWARD_TYPE::NONE; });
    return rewards;
}

} // namespace game
