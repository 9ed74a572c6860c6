#pragma once

#include <string>
#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class Sprite;
} // namespace engine

namespace game {

class FriendStageInfoSlot;
class HeroSlot;
struct DungeonRankInfo;

// A row in the ranking of a stage: a player with his rank, his time and his party.
class BattleRankingSlot : public Component {
public:
    Ref<Label> PlayTime, Rank;
    Ref<FriendStageInfoSlot> UserInfoSlot;
    std::vector<Ref<HeroSlot>> HeroSlots; // by position in the party
    Ref<Object> Top10MarkObj, MyRankObj;
    Ref<Sprite> Medal;

    void Initialize(Shared<DungeonRankInfo> info);
    static std::string MakeTimeSpanString(int64_t timespan); // for example "1h 2m 5s" for 3725 seconds
    void OnUserInfo();

    Shared<DungeonRankInfo> rankInfo;

private:
    void ShowHeroes();
};

} // namespace game
