#include <gtest/gtest.h>

#include "client/model/requests/ArenaRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RewardInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"
#include "tests/client/net/GameServer.h"

namespace game {

static void givenAStanding(GameServer& server) {
    auto& player = server.player;
    player.arenaInfomation = make<ArenaInfomation>();
    player.arenaInfomation->score = 900;
    player.lobbyNewInfo = make<LobbyNewInfo>();
    player.lobbyNewInfo->arenaReward = true;
}
static Shared<UserPlayData> fight() {
    auto data = make<UserPlayData>();
    data->clear_zone = 1;
    data->zone_count = 1;
    return data;
}
static const std::string fightText =
    R"(play_data={"dungeon_id":0,"play_time":0,"clear_zone":1,"zone_count":1,"cat_died":false,"characters":[],)"
    R"("opponents":[],"Kills":[],"BOSS":0,"ELITE_1":0,"ELITE_2":0,"ELITE_3":0,"ELITE_4":0,)"
    R"("remainMyHeroCount":0,"remainOpponentHeroCount":0,"WorldBossScore":0})";

const std::vector<RequestRow> arenaRequests = {
    {"GetArenaInfo sorts opponents", [](auto& s) { return s.player.arena().GetArenaInfo(s.callback(), false); },
     "getArenaInfo",
     R"("info":{"score":950,"opponents":[{"score":1500,"level":10},{"score":1200,"level":30},{"score":1200,"level":20}]},
        "has_reward":true,"arenaAuto":false,"perfect_refresh":true)",
     "arenaInfomation.score=950, arenaInfomation.bHasReward=true, "
     "arenaInfomation.opponents=[{level=20 score=1200} {level=30 score=1200} {level=10 score=1500}], "
     "ARENA_AUTOMODE=false, callback true",
     "error ERR, box ERR [] 10000 CHANGES arenaInfomation=null"},
    {"GetArenaInfo without a standing", [](auto& s) { return s.player.arena().GetArenaInfo(s.callback(), true); },
     "getArenaInfo", R"("arenaAuto":false)",
     "arenaInfomation=null, error The answer to getArenaInfo lacks \"info\", error Error_BadAnswer",
     "error ERR CHANGES arenaInfomation=null"},
    {"GetArenaOpponentPartyInfo",
     [](auto& s) { return s.player.arena().GetArenaOpponentPartyInfo(2001, s.callback()); },
     "getArenaOpponentInfo target=2001",
     R"("partyInfo":{"leader":1,"slot1":9},"heroInfo":[{"id":9}],"itemInfo":[{"id":11}])",
     "callback {leader=1 slot1=9} {9={id=9 ITEMS={11={id=11}}}}", "box ERR [] 10000, error ERR left"},
    {"RefreshArenaOpponents", [](auto& s) { return s.player.arena().RefreshArenaOpponents(); }, "refreshArenaOpponents",
     R"("opponents":[{"score":3},{"score":2}])", "arenaInfomation.opponents=[{score=2} {score=3}]",
     "box ERR [] 10000, error ERR left"},
    {"EnterArena for revenge", [](auto& s) { return s.player.arena().EnterArena(2001, 3, true, 70, s.callback()); },
     "arenaEnter stage=3 target=2001 revenge=TRUE battle_id=70", R"("arenaCost":4,"arenaAuto":false)",
     "userinfo.arenaCost=4, ARENA_AUTOMODE=false, callback true", "error ERR, box ERR [] 10000, callback false"},
    {"EnterArena", [](auto& s) { return s.player.arena().EnterArena(2001, 0, false, 0, s.callback()); },
     "arenaEnter stage=0 target=2001 revenge=FALSE battle_id=0", R"("arenaCost":4)",
     "userinfo.arenaCost=4, callback true", "error ERR, box ERR [] 10000, callback false"},
    {"LeaveArena", [](auto& s) { return s.player.arena().LeaveArena(1, s.callback(), fight(), "{report}"); },
     "arenaLeave battle_result=1 " + fightText +
         " coins=0 cat_died=false clear_zone=1 zone_count=1 replay_data={report}; updateInfo",
     R"("reward":{"HONOR":5},"resultInfo":{"my_score_next":960,"bonus_honor":3})",
     "userinfo.honor=8, prev_Level=1, callback {HONOR=5} {my_score_next=960 bonus_honor=3}",
     "error ERR, box ERR [] 100000"},
    {"LeaveArena by giving up", [](auto& s) { return s.player.arena().LeaveArena(0, s.callback(), nullptr, ""); },
     "arenaLeave battle_result=0 replay_data=; updateInfo", R"("resultInfo":{"bonus_honor":3})",
     "userinfo.honor=3, prev_Level=1, callback {} {bonus_honor=3}", "error ERR, box ERR [] 100000"},
    {"GetArenaReplayData of an attack",
     [](auto& s) { return s.player.arena().GetArenaReplayData(false, 70, s.callback()); },
     "getArenaBattleReplay battle_type=ATTACK battle_id=70", R"("replay":"{report}")", "callback {report}",
     "error ERR"},
    {"GetArenaReplayData of a defence",
     [](auto& s) { return s.player.arena().GetArenaReplayData(true, 70, s.callback()); },
     "getArenaBattleReplay battle_type=DEFENCE battle_id=70", "", "callback ", "error ERR"},
    {"GetArenaReward", [](auto& s) { return s.player.arena().GetArenaReward(s.callback()); }, "getArenaReward",
     R"("cash":300,"soulDungeonCost":7,"prevArenaInfo":{"rank":3},
        "reward":{"HONOR":50,"CASH":100,"CURRENCY":{"SOUL_TICKET":2}})",
     "userinfo.cash=300, userinfo.honor=50, userinfo.soulDungeonCost=7, lobbyNewInfo.arenaReward=false, "
     "callback {rank=3} {CASH=100 HONOR=50 CURRENCY={SOUL_TICKET=2}}",
     "error ERR, box ERR [] 100000"},
    {"GetArenaUserRank",
     [](auto& s) { return s.player.arena().GetArenaUserRank(ARENA_RANK_TYPE::ARENA_RANK_INOX, 2, s.callback()); },
     "getArenaRankList type=ARENA_RANK_INOX page=2", R"("list":[{"pzguid":2001,"tier":"INOX","rank":1}])",
     "callback [{pzguid=2001 tier=5 rank=1}]", "error ERR"},
    {"GetArenaDefenceList", [](auto& s) { return s.player.arena().GetArenaDefenceList(s.callback()); },
     "getArenaDefenceLog", R"("list":[{"pzguid":2001,"status":"REVENGE_FINISH","battle_id":70}])",
     "callback [{pzguid=2001 status=3 battle_id=70}]", "error ERR"},
    {"GetHallOfHonor",
     [](auto& s) {
         return s.player.arena().GetHallOfHonor(UserDataManager::HALL_OF_HONOR_MODE::Arena, 1, 20, s.callback());
     },
     "getHallOfHonor mode=Arena page=1 limit=20", R"("infos":[{"pzguid":2001,"partyLeader":2}],"totalPage":4)",
     "callback [{pzguid=2001 partyLeader=2}] 4", "box ERR [Text_OK] 20000"},
};

TEST(ArenaRequests, SendFormsAndApplyAnswers) { check(arenaRequests, givenAStanding); }

TEST(ArenaRequests, DefencePartyIsTheSavedPartyWithIndex0) {
    GameServer server;
    server.answers["getParty"] = R"("partyInfo":[{"type":"ARENA_DEFENCE","idx":1,"leader":3}])";
    server.run(server.player.arena().GetArenaDefenceParty(server.callback()));
    EXPECT_EQ(server.events(), "");
    server.run(server.player.arena().SetArenaDefenceParty(make<Party>(1, std::vector<int64_t>{11})));
    EXPECT_TRUE(server.sentText().find("setParty type=ARENA_DEFENCE idx=0 leader=1 slot0=11") != std::string::npos);
    server.answers["getParty"] = R"("partyInfo":[{"type":"ARENA_DEFENCE","idx":0,"leader":2}])";
    server.run(server.player.arena().GetArenaDefenceParty(server.callback()));
    EXPECT_EQ(server.events(), "callback {leader=2}");
}

} // namespace game
