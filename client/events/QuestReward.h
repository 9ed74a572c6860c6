#pragma once

#include <vector>

#include "client/data/Quests.h"
#include "client/records/RewardInfo.h"

namespace game {

// The three rewards in a row of the quest table. A place without a reward has the type NONE.
inline std::vector<RewardInfo> rewardsOf(const CQuestData& row) {
    return {{row.reward_0_type, row.reward_0_value_0, row.reward_0_value_1},
            {row.reward_1_type, row.reward_1_value_0, row.reward_1_value_1},
            {row.reward_2_type, row.reward_2_value_0, row.reward_2_value_1}};
}

} // namespace game
