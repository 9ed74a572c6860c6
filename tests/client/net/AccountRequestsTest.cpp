#include <gtest/gtest.h>

#include <regex>

#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/ArenaRequests.h"
#include "client/model/requests/QuestRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/records/EventRecords.h"
#include "client/records/LobbyRecords.h"
#include "client/records/Party.h"
#include "client/records/ShopRecords.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"

#include "engine/core/World.h"
#include "engine/store/Files.h"
#include "tests/client/data/TestTables.h"
#include "tests/client/net/GameServer.h"
#include "tests/client/net/LobbyStart.h"

namespace game {

TEST(AccountRequests, SendFormsAndApplyAnswers) {
    check({
        {"UpdateInfo", [](GameServer& s) { return s.player.account().UpdateInfo(); }, "updateInfo",
         R"("dungeonCost":21,"arenaCost":22,"goldenticket":23,"guerillaCost":24,"adventCost":25,"level":2,"exp":26,
            "dungeonUpdateTS":"2024-05-01 11:00:00","gold":27,"friendshipScore":99,"awaitingFriendCount":1,
            "guildPoint":28,"soulcoin":29,"daily_bonus_info":{"any":{"product_type":"MONTHLY","last_receive_level":5}})",
         "userinfo.level=2, userinfo.exp=26, userinfo.gold=27, userinfo.soulcoin=29, userinfo.adventCost=25, "
         "userinfo.dungeonCost=21, userinfo.arenaCost=22, userinfo.goldenticket=23, "
         "userinfo.guerillaCost=24, "
         "userinfo.guildPoint=28, userinfo.dungeonUpdateTS=05/01/2024 11:00:00, "
         "dailyBonusInformation.MONTHLY={product_type=54 last_receive_level=5}, hasNewFriendEvent=true, "
         "hasUserLevelUpEvent=true, prev_Level=1",
         "error ERR"},
        {"SetNickname", [](GameServer& s) { return s.player.account().SetNickname("안녕", s.callback()); },
         "setNickname nickname=안녕", R"("nickname":"Anna")",
         "userinfo.username=Anna, bFirstConnection=true, callback true", "error ERR, box ERR [] 10000, callback false"},
        {"SetNickname as the player wishes",
         [](GameServer& s) { return s.player.account().SetNickname("Bob", s.callback()); }, "setNickname nickname=Bob",
         "", "userinfo.username=Bob, bFirstConnection=true, callback true",
         "error ERR, box ERR [] 10000, callback false"},
        {"BuyNickNameChange", [](GameServer& s) { return s.player.account().BuyNickNameChange("Bob", s.callback()); },
         "buyNicknameChange nickname=Bob", R"("nickname":"Bob!","cash":7)",
         "userinfo.username=Bob!, userinfo.cash=7, callback true",
         "error ERR, box ERR [Text_OK] 15000, callback false"},
        {"SetPlayerLeader", [](GameServer& s) { return s.player.account().SetPlayerLeader(5000000000, s.callback()); },
         "setLeaderHero slot=5000000000", R"("newLeader":5000000001)",
         "userinfo.leaderHeroID=5000000001, callback true", "error ERR, callback false"},
        {"RequestNotice", [](GameServer& s) { return s.player.account().RequestNotice(s.callback()); },
         "getCurrentNotice", R"("notices":[{"id":3,"title":"Hello","apply_version_less":"6.20"}])",
         "callback [{id=3 title=Hello apply_version_less=6.20}]", "callback null"},
        {"Unregister", [](GameServer& s) { return s.player.account().Unregister(s.callback()); },
         "unRegister push_token= os=android", "", "callback true", "error ERR, callback false"},
        {"UpdateServerLockInfo", [](GameServer& s) { return s.player.account().UpdateServerLockInfo(); }, "lockInfo",
         R"("serverLockInfo":{"bGuildWar":true})", "serverLockInfo.bGuildWar=true", "error ERR, box ERR [] 10000 left"},
        {"GetLobbyNewInfo", [](GameServer& s) { return s.player.account().GetLobbyNewInfo(); }, "getLobbyNewInfo",
         R"("towerReset":true,"arenaReward":true)", "lobbyNewInfo={towerReset=true arenaReward=true}",
         "error ERR, box ERR [] 100000"},
        {"GetHotTimeEvents", [](GameServer& s) { return s.player.quests().GetHotTimeEvents(s.callback()); },
         "getHotTimeEvents", R"("hot_times":[{"startTime":"12:00:00","ExpRate":0.5}])",
         "hotTimeInfos=[{startTime=12:00:00 ExpRate=0.5}], callback true", "callback false"},
        {"WriteEvent", [](GameServer& s) { return s.player.account().WriteEvent("tap", "a=b"); },
         "writeEvent type=tap param=a=b", "", "", ""},
        {"SendClientLog", [](GameServer& s) { return s.player.account().SendClientLog("{}"); }, "writeLog log={}", "",
         "", ""},
    });
}

TEST(AccountRequests, LoadThePlayerFromTheTitleToTheLobby) {
    TestTables texts{{"quest_data", "id,category,require_type_id\n1,DAILY,0\n"}};
    GameDataTable::Instance().Initialize_QuestDataTable();
    GameServer server;
    server.player.userinfo = nullptr;
    server.answers["login"] =
        R"("userInfo":{"username":"Anna","pzguid":1000,"leaderHeroID":7,"level":5},"tutorial_end":1,
           "charInfos":{"7":{"id":7},"8":{"id":8}},"partyInfo":[{"type":"DUNGEON","leader":0,"slot0":7,"slot1":8},
           {"type":"LAST_ACTIVE_PARTY","leader":0,"slot0":7,"slot1":8}])";
    server.answers["party/getFavorite"] = R"("favoritePartyInfo":[["7"],[]])";
    server.answers["lockInfo"] = R"("serverLockInfo":{"bGuildWar":true})";
    server.answers["getQuestInfo"] = R"("info":[{"id":51,"proto_id":1}])";
    server.answers["getMissionInfo"] = R"("missions":[{"id":3}])";
    server.answers["getDungeonOpenInfo"] = R"("close_date":"2024-05-09")";
    server.answers["getHotTimeEvents"] = R"("hot_times":[{"startTime":"12:00"}])";
    server.answers["getLobbyNewInfo"] = R"("towerReset":true)";
    server.answers["getWorldInfo"] = R"("worldInfos":{"DUNGEON_1_EASY":{"stageInfos":{"1":{"clear":true}}}})";
    EXPECT_TRUE(server.run(fromTitleToLobby(server.player)));
    expectReadyForTheLobby(server.player);
    EXPECT_EQ(server.events(), "");
}

// The answers that docs/server.md shows are enough to get from the title into the town. Each of them is a JSON block
// below the name of its file.
TEST(AccountRequests, TheAnswersOfTheManualLeadIntoTheTown) {
    GameServer server;
    server.player.userinfo = nullptr;
    const std::string manual = Files::read("docs/server.md");
    const std::regex answer("`answers/([A-Za-z/]+)\\.json`[^`]*```json\n\\{([^`]*)\\}\n```");
    for (std::sregex_iterator at(manual.begin(), manual.end(), answer), end; at != end; ++at)
        server.answers[at->str(1)] = at->str(2);
    EXPECT_EQ(server.answers.size(), 10u);
    UserDataManager& player = server.player;
    server.run(fromTitleToLobby(server.player));
    ASSERT_TRUE(player.userinfo);
    EXPECT_EQ(player.userinfo->username, "Ann");
    EXPECT_TRUE(player.charInfo->contains(player.userinfo->leaderHeroID));
    EXPECT_EQ(player.GetParty(PARTY_TYPE::DUNGEON)->Count(), 3);
    const auto next = player.GetStageInfo(WORLD_TYPE::DUNGEON, 1, 2, DUNGEON_DIFFICULTY::EASY);
    EXPECT_TRUE(next && !next->CLOSED());
    EXPECT_TRUE(player.serverLockInfo->bGuildRaid);
    EXPECT_TRUE(player.IS_GUERILLA() && player.IS_HEROADVENT());
    server.run(player.arena().GetWorldBossInfo());
    EXPECT_GT(player.worldbossInfo->boss_id, 0);
    server.run(player.arena().GetArenaInfo({}));
    EXPECT_TRUE(player.arenaInfomation);
    EXPECT_TRUE(server.boxes.shown.empty());
}

// If an entry can't be sent, the game tries once more, and then drops the entry without asking the player.
TEST(AccountRequests, LogEntriesAreSentOneAtATime) {
    GameServer server;
    server.changeReply = [&](auto&, HttpScript::Answer& answer) { answer.end = HttpState::Error; };
    server.player.WriteLog("one", "test");
    server.player.WriteLog("two", "test");
    World::run(60 * 8);
    std::string order;
    for (auto& request : server.sent)
        order += request.resend + (request.text().find("one") != std::string::npos ? "one " : "two ");
    EXPECT_EQ(order, "0one 1one 0two 1two ");
    EXPECT_TRUE(server.sent[0].text().ends_with(
        R"(log={"nid":"1000","os":"linux","lang":"English","v":27,"rsn":"test","message":"one"})"));
    EXPECT_TRUE(server.boxes.shown.empty());
    EXPECT_TRUE(server.player.logPull.empty());
}

// After a reward, the account is updated several times before a screen shows the new levels. Until then, prev_Level
// must remain the last level that the player has seen.
TEST(AccountRequests, UpdateInfoKeepsLevelsThatWereNotToldYet) {
    GameServer server;
    server.player.userinfo->level = 5;
    for (const char* level : {R"("level":7)", R"("level":7)", R"("level":8)"}) {
        server.answers["updateInfo"] = level;
        server.run(server.player.account().UpdateInfo());
    }
    EXPECT_TRUE(server.player.hasUserLevelUpEvent);
    EXPECT_EQ(server.player.prev_Level, 5);
    server.player.hasUserLevelUpEvent = false; // the player has seen the new levels
    server.run(server.player.account().UpdateInfo());
    EXPECT_EQ(server.player.prev_Level, 8);
}

} // namespace game
