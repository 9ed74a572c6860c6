#pragma once

#include <vector>

#include "client/data/Row.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

class RewardSlot;
struct CArenaReward;

// A row in the list of rewards: what a range of ranks gets at the end of the week.
class ArenaRewardInfoSlot : public Component {
public:
    Ref<Label> RankInfo;
    Ref<Object> gold, silver, bronze; // medals for the first three rows
    std::vector<Ref<RewardSlot>> rewardSlots;

    void Initialize(Row<CArenaReward> reward, int position); // `position`: number of the row, from 1
};

} // namespace game
