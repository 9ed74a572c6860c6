#include "client/arena/ArenaRewardInfoSlot.h"

#include "client/arena/RankRange.h"
#include "client/data/Arena.h"
#include "client/items/RewardSlot.h"
#include "engine/widgets/Set.h"

namespace game {

void ArenaRewardInfoSlot::Initialize(Row<CArenaReward> reward, int position) {
    setText(RankInfo, rankRange(*reward));
    setShown(gold, position == 1);
    setShown(silver, position == 2);
    setShown(bronze, position == 3);
    const std::tuple<REWARD_TYPE, int, int> rewards[] = {
        {reward->reward_0_type, reward->reward_0_value_0, reward->reward_0_value_1},
        {reward->reward_1_type, reward->reward_1_value_0, reward->reward_1_value_1},
        {reward->reward_2_type, reward->reward_2_value_0, reward->reward_2_value_1}};
    for (size_t i = 0; i < std::min(std::size(rewards), rewardSlots.size()); i++) {
        auto& [type, value0, value1] = rewards[i];
        setShown(rewardSlots[i], type != REWARD_TYPE::NONE);
        if (rewardSlots[i]) rewardSlots[i]->Initialize(type, std::to_string(value0), std::to_string(value1), false);
    }
}

REGISTER(ArenaRewardInfoSlot, Component) { FIELDS(RankInfo, gold, silver, bronze, rewardSlots); }

} // namespace game
