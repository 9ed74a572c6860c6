#include <gtest/gtest.h>

#include "client/model/requests/ArenaRequests.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserPlayData.h"
#include "tests/client/net/GameServer.h"

namespace game {

static Shared<Party> partyOf(int leader, std::vector<int64_t> heroes) { return make<Party>(leader, heroes); }

// Three parties are stored for boss 3.
static void givenOldParties(GameServer& server) {
    server.player.partyInfo.emplace();
    for (int i = 0; i < 3; i++) (*server.player.partyInfo)[PARTY_TYPE::WORLDBOSS_FOREST].set(i, partyOf(0, {5}));
}

const std::vector<RequestRow> bossRequests = {
    {"GetWorldBossInfo", [](auto& s) { return s.player.arena().GetWorldBossInfo(s.callback()); },
     "worldBoss/getWorldBossInfo", R"("info":{"boss_id":3,"MyScore":5000000000,"EnterCount":1})",
     "worldbossInfo={boss_id=3 MyScore=5000000000 EnterCount=1}, myWorldBossCostCnt=1, "
     "callback true {boss_id=3 MyScore=5000000000 EnterCount=1}",
     "box ERR [] 10000, error ERR left"},
    {"EnterWorldBoss",
     [](auto& s) {
         return s.player.arena().EnterWorldBoss(3, {partyOf(1, {11, 12, 13, 14, 15, 16, 17, 18}), partyOf(0, {21})},
                                                s.callback());
     },
     "worldBoss/worldBossEnter boss_id=3 "
     "leader_0=1 slot0_0=11 slot1_0=12 slot2_0=13 slot3_0=14 slot4_0=15 slot5_0=16 "
     "leader_1=0 slot0_1=21 slot1_1=0 slot2_1=0 slot3_1=0 slot4_1=0 slot5_1=0",
     "",
     "partyInfo.WORLDBOSS_FOREST.0.leader=1, partyInfo.WORLDBOSS_FOREST.0.slot0=11, "
     "partyInfo.WORLDBOSS_FOREST.0.slot1=12, partyInfo.WORLDBOSS_FOREST.0.slot2=13, "
     "partyInfo.WORLDBOSS_FOREST.0.slot3=14, partyInfo.WORLDBOSS_FOREST.0.slot4=15, "
     "partyInfo.WORLDBOSS_FOREST.0.slot5=16, partyInfo.WORLDBOSS_FOREST.0.slot6=17, "
     "partyInfo.WORLDBOSS_FOREST.0.slot7=18, partyInfo.WORLDBOSS_FOREST.1.slot0=21, callback true ",
     "error ERR, box ERR [] 10000"},
    {"EnterWorldBoss with an invalid boss",
     [](auto& s) { return s.player.arena().EnterWorldBoss(6, {partyOf(0, {21})}, s.callback()); },
     "worldBoss/worldBossEnter boss_id=6 leader_0=0 slot0_0=21 slot1_0=0 slot2_0=0 slot3_0=0 slot4_0=0 "
     "slot5_0=0",
     "", "partyInfo.NONE={0={leader=0 slot0=21}}, callback true ", "error ERR, box ERR [] 10000"},
    {"EnterCheckWorldBoss", [](auto& s) { return s.player.arena().EnterCheckWorldBoss(3, s.callback()); },
     "worldBoss/worldBossEnterCheck boss_id=3", "", "callback true ", "error ERR, callback false ERR"},
    {"GetWorldBossScore", [](auto& s) { return s.player.arena().GetWorldBossScore(3, s.callback()); },
     "worldBoss/getWorldBossScore boss_id=3", R"("info":{"1":"5000000000","100":"95","x":"1","2":""})",
     R"(error Invalid score entry: rank "x", score "1", error Invalid score entry: rank "2", score "", )"
     "callback true {1=5000000000 100=95}",
     "error ERR, box ERR [] 10000"},
    {"GetWorldBossScore without a table", [](auto& s) { return s.player.arena().GetWorldBossScore(3, s.callback()); },
     "worldBoss/getWorldBossScore boss_id=3", "", "callback true {}", "error ERR, box ERR [] 10000"},
    {"LeaveWorldBoss",
     [](auto& s) {
         auto fight = make<UserPlayData>();
         fight->WorldBossScore = 5000000000;
         return s.player.arena().LeaveWorldBoss(DungeonLeaveReason::DEFEATED, fight, 3);
     },
     R"(worldBoss/worldBossLeave reason=DEFEATED play_data={"dungeon_id":0,"play_time":0,"clear_zone":0,)"
     R"("zone_count":0,"cat_died":false,"characters":[],"opponents":[],"Kills":[],"BOSS":0,"ELITE_1":0,)"
     R"("ELITE_2":0,"ELITE_3":0,"ELITE_4":0,"remainMyHeroCount":0,"remainOpponentHeroCount":0,)"
     R"("WorldBossScore":5000000000} boss_id=3)",
     "", "", "error ERR, box ERR [] 100000"},
    {"LeaveWorldBoss by giving up",
     [](auto& s) { return s.player.arena().LeaveWorldBoss(DungeonLeaveReason::SURRENDER, nullptr, 3); },
     "worldBoss/worldBossLeave reason=SURRENDER play_data= boss_id=3", "", "", "error ERR, box ERR [] 100000"},
    {"GetWorldBossReward", [](auto& s) { return s.player.arena().GetWorldBossReward(3, s.callback()); },
     "worldBoss/requestWorldBossReward boss_id=3", R"("rank":12,"rank_percent":0.5,"score":5000000000)",
     "callback true 12 0.5 5000000000", "box ERR [] 10000, error ERR left"},
    {"GetWorldBossRankList",
     [](auto& s) { return s.player.arena().GetWorldBossRankList(3, "WORLD_BOSS_MY_GUILD", 1, s.callback()); },
     "worldBoss/getWorldBossRankList boss_id=3 type=WORLD_BOSS_MY_GUILD page=1",
     R"("myInfo":{"Rank":12},"rankList":[{"Rank":1,"userName":"Bo"}])",
     "callback {pzguid=1000 userName=DefaultName userLevel=1 Rank=12} [{userName=Bo Rank=1}]",
     "box ERR [] 10000, error ERR left"},
    {"GetWorldBossPartyInfo",
     [](auto& s) { return s.player.arena().GetWorldBossPartyInfo(3, 2001, true, s.callback()); },
     "worldBoss/getWorldBossPartyInfo boss_id=3 target=2001 prev=True",
     R"("partyInfos":[{"type":"DUNGEON","idx":4,"leader":1,"slot7":9}],"heroInfo":[{"id":9}],"itemInfo":[{"id":11}])",
     "callback [{leader=1 slot7=9}] {9={id=9 ITEMS={11={id=11}}}}", "box ERR [] 10000, error ERR left"},
};

TEST(WorldBossRequests, SendFormsAndApplyAnswers) { check(bossRequests, givenOldParties); }

} // namespace game
