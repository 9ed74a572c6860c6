#include <gtest/gtest.h>

#include "engine/core/World.h"
#include "tests/client/net/GameServer.h"

namespace game {

TEST(AccountRequests, SendAndKeep) {
    check({
        {"UpdateInfo", [](GameServer& s) { return s.player.UpdateInfo(); }, "updateInfo",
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
        {"SetNickname", [](GameServer& s) { return s.player.SetNickname("안녕", s.told()); },
         "setNickname nickname=안녕", R"("nickname":"Anna")",
         "userinfo.username=Anna, bFirstConnection=true, told true",
         "error ERR, box ERR [] 10000, told false"},
        {"BuyNickNameChange", [](GameServer& s) { return s.player.BuyNickNameChange("Bob", s.told()); },
         "buyNicknameChange nickname=Bob", R"("nickname":"Bob!","cash":7)",
         "userinfo.username=Bob!, userinfo.cash=7, told true",
         "error ERR, box ERR [Text_OK] 15000, told false"},
        {"SetPlayerLeader", [](GameServer& s) { return s.player.SetPlayerLeader(5000000000, s.told()); },
         "setLeaderHero slot=5000000000", R"("newLeader":5000000001)",
         "userinfo.leaderHeroID=5000000001, told true", "error ERR, told false"},
        {"RequestNotice", [](GameServer& s) { return s.player.RequestNotice(s.told()); }, "getCurrentNotice",
         R"("notices":[{"id":3,"title":"Hello","apply_version_less":"6.20"}])",
         "told [{id=3 title=Hello apply_version_less=6.20}]", "told none"},
        {"Unregister", [](GameServer& s) { return s.player.Unregister(s.told()); },
         "unRegister push_token= os=android", "", "told true", "error ERR, told false"},
        {"UpdateServerLockInfo", [](GameServer& s) { return s.player.UpdateServerLockInfo(); }, "lockInfo",
         R"("serverLockInfo":{"bGuildWar":true})", "serverLockInfo.bGuildWar=true",
         "error ERR, box ERR [] 10000 left"},
        {"GetLobbyNewInfo", [](GameServer& s) { return s.player.GetLobbyNewInfo(); }, "getLobbyNewInfo",
         R"("towerReset":true,"arenaReward":true)", "lobbyNewInfo={towerReset=true arenaReward=true}",
         "error ERR, box ERR [] 100000"},
        {"GetHotTimeEvents", [](GameServer& s) { return s.player.GetHotTimeEvents(s.told()); },
         "getHotTimeEvents", R"("hot_times":[{"startTime":"12:00:00","ExpRate":0.5}])",
         "hotTimeInfos=[{startTime=12:00:00 ExpRate=0.5}], told true", "told false"},
        {"WriteEvent", [](GameServer& s) { return s.player.WriteEvent("tap", "a=b"); },
         "writeEvent type=tap param=a=b", "", "", ""},
        {"SendClientLog", [](GameServer& s) { return s.player.SendClientLog("{}"); }, "writeLog log={}", "",
         "", ""},
    });
}

} // namespace game
