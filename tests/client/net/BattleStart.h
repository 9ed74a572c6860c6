#pragma once

#include <gtest/gtest.h>

#include "client/model/UserDataManager.h"
#include "client/model/requests/PartyRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/LobbyRecords.h"
#include "client/records/Party.h"
#include "client/records/RewardInformation.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"

namespace game {

// Starts and ends a battle with the requests that the screens send. Used in tests with and without a game server, since
// the game must behave alike in both.
inline Task<> fightOnce(UserDataManager& player, int64_t hero, DungeonLeaveReason reason) {
    auto party = make<Party>(0, std::vector<int64_t>{hero});
    co_await player.parties().SetParty(PARTY_TYPE::DUNGEON, 0, party);
    EXPECT_EQ(*player.GetParty(PARTY_TYPE::DUNGEON), *party);
    EXPECT_EQ(*player.ActiveParty(), *party);

    const int keys = player.userinfo->dungeonCost;
    auto [entered, goldenCat] =
        co_await player.world().DungeonEnter(WORLD_TYPE::DUNGEON, 1, 1, party, DUNGEON_DIFFICULTY::EASY, false);
    EXPECT_TRUE(entered);
    EXPECT_FALSE(goldenCat);
    EXPECT_EQ(player.userinfo->dungeonCost, keys - 3);
    EXPECT_TRUE(player.battleRewards && !player.battleRewards->empty());

    auto data = make<UserPlayData>();
    data->play_time = 60;
    auto finish = co_await player.world().DungeonLeave(reason, data);
    EXPECT_TRUE(finish && finish->reward);
    if (!finish || !finish->reward) co_return;
    if (reason == DungeonLeaveReason::CLEAR) EXPECT_GT(finish->reward->GOLD, 0);
    else EXPECT_FALSE(finish->reward->ITEM);
    if (finish->reward->ITEM)
        for (auto& item : *finish->reward->ITEM) EXPECT_TRUE(player.newItemInfo->contains(item->id));
}

} // namespace game
