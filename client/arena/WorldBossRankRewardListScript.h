#pragma once

#include <vector>

#include "client/data/Row.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class RowList;
} // namespace engine

namespace game {

class RewardSlot;
struct CWorldBossReward;

// A row in the list of rewards for the world boss: what one rank or a range of ranks gets.
class WorldBossRankRewardSlotScript : public Component {
public:
    std::vector<Ref<RewardSlot>> RewardSlots; // one for each of the rank's three rewards
    Ref<Label> RankLabel;
    std::vector<Ref<Object>> RankingObjects; // medals for ranks 1 to 3

    void Initialize(const Row<CWorldBossReward>& reward);

private:
    void RankingObjectEnable(int rank); // shows the medal of this rank; 0: none
};

class WorldBossRankRewardListScript : public Component {
public:
    Ref<RowList> ListGrid;

    void Initialize();
    void Onclose();
};

} // namespace game
