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

// What some ranks of the world boss earn.
class WorldBossRankRewardSlotScript : public Component {
public:
    std::vector<Ref<RewardSlot>> RewardSlots; // three
    Ref<Label> RankLabel;
    std::vector<Ref<Object>> RankingObjects; // the medals of the first three

    void Initialize(const Row<CWorldBossReward>& reward);

private:
    void RankingObjectEnable(int rank); // 0: none
};

// The rewards of all ranks.
class WorldBossRankRewardListScript : public Component {
public:
    Ref<RowList> ListGrid;

    void Initialize();
    void Onclose();
};

} // namespace game
