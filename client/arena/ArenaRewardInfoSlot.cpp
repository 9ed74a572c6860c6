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
    const auto rewards = reward->AllRewards();
    for (size_t i = 0; i < std::min(rewards.size(), rewardSlots.size()); i++) {
        setShown(rewardSlots[i], rewards[i].reward != REWARD_TYPE::NONE);
        if (rewardSlots[i]) rewardSlots[i]->Initialize(rewards[i].reward, rewards[i].value0, rewards[i].value1);
    }
}

REGISTER(ArenaRewardInfoSlot, Component) { FIELDS(RankInfo, gold, silver, bronze, rewardSlots); }

} // namespace game
