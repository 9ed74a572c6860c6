#pragma once

#include <gtest/gtest.h>

#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/records/EventRecords.h"
#include "client/records/LobbyRecords.h"
#include "client/records/Party.h"
#include "client/records/QuestInformation.h"
#include "client/records/UserInfo.h"

namespace game {

// The way from the title into the lobby: all that is asked for, in its order. It is the same whoever answers,
// and so is what the player has at the end.
inline Task<> fromTitleToLobby(UserDataManager& player) {
    bool needsUpdate = true, loggedIn = false, hasHotTimes = false;
    co_await player.CheckVersion([&](bool needed) { needsUpdate = needed; });
    EXPECT_FALSE(needsUpdate);
    co_await player.Login("model", true, "", [&](bool success) { loggedIn = success; });
    EXPECT_TRUE(loggedIn);

    co_await player.UpdateServerLockInfo();
    co_await player.Initialize();
    co_await player.UpdateInfo();
    co_await player.GetDungeonOpenInfo(WORLD_TYPE::GUERILLA);
    co_await player.GetDungeonOpenInfo(WORLD_TYPE::ADVENT);
    co_await player.GetHotTimeEvents([&](bool success) { hasHotTimes = success; });
    EXPECT_TRUE(hasHotTimes);
    co_await player.GetLobbyNewInfo();
    co_await player.GetWorldInfo(WORLD_TYPE::DUNGEON);
}

inline void expectReadyForTheLobby(UserDataManager& player) {
    ASSERT_TRUE(player.userinfo);
    EXPECT_FALSE(player.userinfo->username.empty());
    EXPECT_TRUE(player.charInfo->contains(player.userinfo->leaderHeroID));
    EXPECT_GT(player.ActiveParty()->Count(), 0);
    for (int64_t member : player.ActiveParty()->GetPartySlotArr())
        EXPECT_TRUE(member == 0 || player.charInfo->contains(member)) << member;
    EXPECT_TRUE(player.heroFavorites);
    EXPECT_TRUE(player.bTutorialEnd);
    EXPECT_TRUE(player.serverLockInfo->bGuildWar);
    EXPECT_FALSE(player.questInfos->empty());
    EXPECT_FALSE(player.chapterRewardInfos->empty());
    EXPECT_TRUE(player.IS_GUERILLA());
    EXPECT_TRUE(player.IS_HEROADVENT());
    EXPECT_FALSE(player.hotTimeInfos.empty());
    EXPECT_TRUE(player.lobbyNewInfo);
    EXPECT_TRUE(player.GetStageInfo(WORLD_TYPE::DUNGEON, 1, 1, DUNGEON_DIFFICULTY::EASY));
}

} // namespace game
