#pragma once

#include <gtest/gtest.h>

#include <set>

#include "client/model/UserDataManager.h"
#include "client/model/requests/QuestRequests.h"
#include "client/model/requests/SocialRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/FriendInformation.h"
#include "client/records/LobbyRecords.h"
#include "client/records/Party.h"
#include "client/records/UserInfo.h"

// Requests about other players: friends, and the ranking of the tower. Used in tests with and without a game server,
// since the game must behave alike in both.
namespace game {

inline Task<> makeFriends(UserDataManager& player) {
    co_await player.social().GetGameFriendList();
    const auto recommended = co_await player.social().GetRecommendFriendList();
    EXPECT_TRUE(recommended && !recommended->empty());
    for (auto& stranger : *recommended) EXPECT_FALSE(player.friendInfos->contains(stranger->pzguid));
    const bool isSent = co_await player.social().RequestAddFriend(recommended->front()->pzguid);
    EXPECT_TRUE(isSent);

    int64_t friendId = 0;
    const auto waiting = co_await player.social().GetAddAwaitingList();
    for (auto& other : *waiting) {
        auto [isAccepted, error] = co_await player.social().AnswerToFriendAddRequest(true, other->pzguid);
        EXPECT_EQ(error.empty(), isAccepted);
        if (!isAccepted) continue; // the other player's list of friends is full
        friendId = other->pzguid;
        break;
    }
    co_await player.social().GetGameFriendList();
    EXPECT_TRUE(player.friendInfos->contains(friendId)) << friendId;

    const int points = player.userinfo->friendshipScore;
    const bool isGreeted = co_await player.social().SendFriendshipMailTo(friendId);
    EXPECT_TRUE(isGreeted);
    EXPECT_GT(player.userinfo->friendshipScore, points);
    EXPECT_GT(player.friendInfos->at(friendId)->nextFriendshipSendableDate, UserDataManager::Now());
    const auto greeted = co_await player.social().SendFriendshipMailsToAll();
    EXPECT_FALSE(greeted->empty());
    for (int64_t id : *greeted)
        EXPECT_GT(player.friendInfos->at(id)->nextFriendshipSendableDate, UserDataManager::Now());
    const bool isDeleted = co_await player.social().DeleteFriend(friendId);
    EXPECT_TRUE(isDeleted);

    auto [party, heroes] = co_await player.social().GetUserParty(friendId, PARTY_TYPE::DUNGEON, 0);
    EXPECT_TRUE(party && party->Count() > 0);
    for (int64_t member : party->GetPartySlotArr()) EXPECT_TRUE(member == 0 || heroes->contains(member));
}

inline Task<> visitTower(UserDataManager& player) {
    const auto tower = co_await player.world().GetTowerInfo();
    EXPECT_GT(tower->resetDate, UserDataManager::Now());
    EXPECT_FALSE(tower->friendStageInfos->empty());
    for (auto& cleared : *tower->friendStageInfos) EXPECT_TRUE(cleared->friendInfo && cleared->dungeon_id > 0);

    auto [ranking, pages] =
        co_await player.world().GetTowerRank(tower->no, 0, 10, UserDataManager::TOWER_RANK_MODE::All);
    EXPECT_GT(pages, 0);
    EXPECT_FALSE(ranking->empty());
    for (int rank = 1; auto& entry : *ranking) EXPECT_EQ(entry->rank, rank++);
    const auto record = co_await player.world().GetTowerMyInfo();
    EXPECT_TRUE(record);
    const auto history = co_await player.world().GetTowerHistory(tower->no, 2);
    EXPECT_EQ(history->size(), 2);
    EXPECT_EQ(history->front()->no, tower->no);

    const auto culvert = co_await player.world().GetCulvertInfo();
    EXPECT_GT(culvert->resetDate, UserDataManager::Now());
    const bool isReset = co_await player.world().CulvertReset();
    EXPECT_TRUE(isReset);

    co_await player.quests().GetChapterRewardInfo();
    co_await player.quests().GetChapterRewardInfo(); // must replace the missions, not add them again
    std::set<int64_t> missions;
    for (auto& mission : *player.chapterRewardInfos) EXPECT_TRUE(missions.insert(mission->id).second) << mission->id;
    EXPECT_FALSE(missions.empty());
}

} // namespace game
