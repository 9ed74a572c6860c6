#pragma once

#include <gtest/gtest.h>

#include "client/model/UserDataManager.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/QuestRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/EventRecords.h"
#include "client/records/LobbyRecords.h"
#include "client/records/Party.h"
#include "client/records/QuestInformation.h"
#include "client/records/UserInfo.h"

namespace game {

// Sends all requests between the title screen and the lobby. The result must be the same with a server and with the
// emulation.
inline Task<> fromTitleToLobby(UserDataManager& player) {
    const bool needsUpdate = co_await player.account().CheckVersion();
    EXPECT_FALSE(needsUpdate);
    const bool isLoggedIn = co_await player.account().Login("model", true, "");
    EXPECT_TRUE(isLoggedIn);

    co_await player.account().UpdateServerLockInfo();
    co_await player.Initialize();
    co_await player.account().UpdateInfo();
    co_await player.world().GetDungeonOpenInfo(WORLD_TYPE::GUERILLA);
    co_await player.world().GetDungeonOpenInfo(WORLD_TYPE::ADVENT);
    const bool hasHotTimes = co_await player.quests().GetHotTimeEvents();
    EXPECT_TRUE(hasHotTimes);
    co_await player.account().GetLobbyNewInfo();
    co_await player.world().GetWorldInfo(WORLD_TYPE::DUNGEON);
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
