#pragma once

#include <array>
#include <string>

#include "client/data/Quests.h"

namespace game {

// One of the three rewards in a row of the quest table. A place without a reward has the type NONE.
struct QuestReward {
    REWARD_TYPE type{};
    std::string value0, value1;
};
using QuestRewards = std::array<QuestReward, 3>;

inline QuestRewards rewardsOf(const CQuestData& row) {
    return {{{row.reward_0_type, row.reward_0_value_0, row.reward_0_value_1},
             {row.reward_1_type, row.reward_1_value_0, row.reward_1_value_1},
             {row.reward_2_type, row.reward_2_value_0, row.reward_2_value_1}}};
}

} // namespace game
