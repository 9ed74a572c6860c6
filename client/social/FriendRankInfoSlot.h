#pragma once

#include <string>

#include "client/social/FriendStageInfoSlot.h"

namespace engine {
class Sprite;
}

namespace game {

struct TowerRankInfo;

// A row of the tower's ranking.
class FriendRankInfoSlot : public FriendStageInfoSlot {
public:
    Ref<Sprite> Medal;
    Ref<Label> WorldRankLabel; // hidden if the rank in the whole world is unknown
    Ref<Label> RankFluctationValue;
    Ref<Object> RankFluctuationUp, RankFluctuationDown, RankFluctuationEqual, RankFluctuationNew;

    void Initialize(Shared<TowerRankInfo> info);
    const Shared<TowerRankInfo>& towerRankInfo() const { return rankInfo; }

    // Returns for example "1days 2hours 5minutes". If there are no days, the text begins with a blank.
    static std::string MakeTimeSpanString(int64_t timespan); // seconds

private:
    Shared<TowerRankInfo> rankInfo;
};

} // namespace game
