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

// What a range of ranks gets at the end of the week.
class ArenaRewardInfoSlot : public Component {
public:
    Ref<Label> RankInfo;
    Ref<Object> gold, silver, bronze; // medals
    std::vector<Ref<RewardSlot>> rewardSlots;

    void Initialize(Row<CArenaReward> reward, int position); // in the list, from 1
};

} // namespace game
