#include <gtest/gtest.h>

#include "client/model/requests/GuildRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildWarRecords.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RewardInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"
#include "tests/client/net/GameServer.h"

namespace game {

static Shared<Party> party() { return make<Party>(2, std::vector<int64_t>{11, 0, 13, 14, 15, 16}); }

static void givenAWar(GameServer& server) {
    auto& player = server.player;
    player.userinfo->guildId = 5;
    player.userinfo->guildWarOpponent = 8;
    player.userinfo->myGuildWarTodayAttackCount = 2;
    player.partyInfo.emplace();
    (*player.partyInfo)[PARTY_TYPE::DUNGEON].set(0, make<Party>());
    (*player.partyInfo)[PARTY_TYPE::GUILD_ARENA_DEFENCE].set(1, make<Party>());
}

const std::vector<RequestRow> warRequests = {
    {"GetGuildWarInfo", [](auto& s) { return s.player.guild().GetGuildWarInfo(s.callback()); },
     "guildArena/info camp=0",
     R"("guild_infos":[{"id":5,"name":"Owls"},{"id":6}],
        "guild_arena_info":[{"guild_id":6},{"guild_id":5,"opponent_guild_id":6,"join_members":["1000","01001","1002"]}],
        "guild_arena_member_info":[{"member":1001,"attack_cnt_today":9},{"member":1000,"attack_cnt_today":1}],
        "member_infos":[{"pzguid":1000,"name":"Ann"},{"pzguid":1002,"name":"Bo"}])",
     "userinfo.guildWarOpponent=6, userinfo.myGuildWarTodayAttackCount=1, "
     "callback {myGuildInfo={id=5 name=Owls} "
     "myGuildWarInfo={guild_id=5 opponent_guild_id=6 join_members=[1000 01001 1002]} "
     "opponentGuildInfo={id=6} opponentGuildWarInfo={guild_id=6} "
     "members=[{playerInfo={pzguid=1000 name=Ann} memberWarInfo={member=1000 attack_cnt_today=1}} {} "
     "{playerInfo={pzguid=1002 name=Bo}}]}",
     "callback null, error ERR, box ERR [] 100000"},
    {"GetGuildWarInfo without the own guild", [](auto& s) { return s.player.guild().GetGuildWarInfo(s.callback()); },
     "guildArena/info camp=0", R"("guild_infos":[{"id":6}],"guild_arena_info":[{"guild_id":6}])",
     "userinfo.myGuildWarTodayAttackCount=0, "
     "callback {opponentGuildInfo={id=6} opponentGuildWarInfo={guild_id=6}}",
     "callback null, error ERR, box ERR [] 100000"},
    {"GetGuildWarInfo without guilds", [](auto& s) { return s.player.guild().GetGuildWarInfo(s.callback()); },
     "guildArena/info camp=0", R"("guild_arena_info":[{"guild_id":5}])",
     "userinfo.guildWarOpponent=0, userinfo.myGuildWarTodayAttackCount=0, callback {myGuildWarInfo={guild_id=5}}",
     "callback null, error ERR, box ERR [] 100000"},
    {"GetGuildWarInfo without standings", [](auto& s) { return s.player.guild().GetGuildWarInfo(s.callback()); },
     "guildArena/info camp=0", R"("guild_infos":[{"id":5}])",
     "userinfo.myGuildWarTodayAttackCount=0, callback {myGuildInfo={id=5}}",
     "callback null, error ERR, box ERR [] 100000"},
    {"GetGuildWarBattleInfo", [](auto& s) { return s.player.guild().GetGuildWarBattleInfo(2, s.callback()); },
     "guildArena/info camp=2",
     R"("guild_infos":[{"id":7},{"id":5},{"id":6}],"guild_arena_info":[{"guild_id":5,"score":3}],
        "guild_arena_member_info":[{"member":1001}],"member_infos":[{"pzguid":1000}])",
     "callback {myGuildWarGuildInfo={id=5} opponentGuildWarGuildInfo={id=6} "
     "myGuildWarInfo={guild_id=5 score=3} playerInfos=[{pzguid=1000}] memberInfos=[{member=1001}]}",
     "error ERR, box ERR [] 100000"},
    {"GetGuildWarBannedHeroesInfo", [](auto& s) { return s.player.guild().GetGuildWarBannedHeroesInfo(s.callback()); },
     "guildArena/getBanHeros", R"("banHerosinfo":[101,102])", "callback [101 102]",
     "callback null, error ERR, box ERR [] 100000"},
    {"GetGuildWarDefenceParty", [](auto& s) { return s.player.guild().GetGuildWarDefenceParty(1, s.callback()); },
     "guildArena/getParty type=GUILD_ARENA_DEFENCE is_copy=1",
     R"("partyInfo":[{"type":"GUILD_ARENA_DEFENCE","idx":0,"leader":1,"slot0":11},
                     {"type":"GUILD_ARENA_DEFENCE","idx":0,"leader":2,"slot4":12,"slot5":13,"slot7":14}])",
     "partyInfo.GUILD_ARENA_DEFENCE.0={leader=2 slot4=12}, partyInfo.GUILD_ARENA_DEFENCE.1 gone, "
     "error Duplicated party type: GUILD_ARENA_DEFENCE index: 0",
     "error ERR, box ERR [] 100000, callback"},
    {"SetGuildWarDefenceParty", [](auto& s) { return s.player.guild().SetGuildWarDefenceParty(party(), 1); },
     "guildArena/setParty type=GUILD_ARENA_DEFENCE idx=1 leader=2 slot0=11 slot1=0 slot2=13 slot3=14 "
     "slot4=15",
     "",
     "partyInfo.GUILD_ARENA_DEFENCE.1.leader=2, partyInfo.GUILD_ARENA_DEFENCE.1.slot0=11, "
     "partyInfo.GUILD_ARENA_DEFENCE.1.slot2=13, partyInfo.GUILD_ARENA_DEFENCE.1.slot3=14, "
     "partyInfo.GUILD_ARENA_DEFENCE.1.slot4=15, partyInfo.GUILD_ARENA_DEFENCE.1.slot5=16, "
     "partyInfo.LAST_ACTIVE_PARTY={0={leader=2 slot0=11 slot2=13 slot3=14 slot4=15 slot5=16}}",
     "error ERR, box ERR [] 100000"},
    {"GetGuildWarDefenceDeck",
     [](auto& s) { return s.player.guild().GetGuildWarDefenceDeck(2001, 6, s.callback(), s.callback()); },
     "guildArena/checkParty target=2001 target_guild_id=6",
     R"("partyInfo":[{"idx":1,"leader":1,"slot0":9,"slot6":10},{"idx":0,"leader":2},{"idx":0,"leader":3}],
        "heroInfo":[{"id":9}],"runeInfo":[{"id":21}])",
     "callback {leader=2} {9={id=9 RUNES={21={id=21}}}}, callback {leader=1 slot0=9} {9={id=9 RUNES={21={id=21}}}}",
     "error ERR, box ERR [] 100000"},
    {"GetGuildWarDefenceDeck of one party",
     [](auto& s) { return s.player.guild().GetGuildWarDefenceDeck(2001, 6, s.callback(), s.callback()); },
     "guildArena/checkParty target=2001 target_guild_id=6", R"("partyInfo":[{"idx":1,"leader":1}])",
     "callback {} {}, callback {leader=1} {}", "error ERR, box ERR [] 100000"},
    {"GetGuildWarJoinIn", [](auto& s) { return s.player.guild().GetGuildWarJoinIn(s.callback()); },
     "guildArena/getNextJoin", R"("next_join":"1")", "callback true", "error ERR, box ERR [] 100000"},
    {"GetGuildWarJoinIn without joining", [](auto& s) { return s.player.guild().GetGuildWarJoinIn(s.callback()); },
     "guildArena/getNextJoin", R"("next_join":"01")", "callback false", "error ERR, box ERR [] 100000"},
    {"SetGuildWarJoinIn", [](auto& s) { return s.player.guild().SetGuildWarJoinIn(true); },
     "guildArena/setNextJoin next_join=1", "", "", "error ERR, box ERR [] 100000"},
    {"EnterGuildWarBattle",
     [](auto& s) { return s.player.guild().EnterGuildWarBattle(2001, 1, party(), s.callback()); },
     "guildArena/enter target=2001 target_party_idx=1 partyMembers[]=11 partyMembers[]=0 partyMembers[]=13 "
     "partyMembers[]=14 partyMembers[]=15",
     "", "callback true", "error ERR, box ERR [] 100000"},
    {"EnterCheckGuildWarBattle",
     [](auto& s) { return s.player.guild().EnterCheckGuildWarBattle(2001, 0, party(), s.callback()); },
     "guildArena/enter_check target=2001 target_party_idx=0 partyMembers[]=11 partyMembers[]=0 "
     "partyMembers[]=13 partyMembers[]=14 partyMembers[]=15",
     "", "callback true", "error ERR, box ERR [] 100000"},
    {"LeaveGuildWarBattle",
     [](auto& s) { return s.player.guild().LeaveGuildWarBattle(1, s.callback(), nullptr, "{report}"); },
     "guildArena/leave battle_result=1 replay_data={report}; updateInfo",
     R"("reward":{"HONOR":5},"resultInfo":{"take_flags":3,"opponent_info":{"name":"Bo"}})",
     "userinfo.honor=5, prev_Level=1, callback {HONOR=5} {take_flags=3 opponent_info={name=Bo}}",
     "error ERR, box ERR [] 100000"},
};

TEST(GuildWarRequests, SendFormsAndApplyAnswers) { check(warRequests, givenAWar); }

TEST(GuildWarRequests, LeavingSendsThePlayData) {
    GameServer server;
    auto fight = make<UserPlayData>();
    fight->play_time = 95;
    server.run(server.player.guild().LeaveGuildWarBattle(0, server.callback(), fight, ""));
    auto& fields = server.sent.at(0).fields;
    ASSERT_EQ(fields.size(), 3u);
    EXPECT_EQ(fields[1].name + "=" + fields[1].value, "play_data=" + toJson(*fight));
    EXPECT_EQ(fields[2].name + "=" + fields[2].value, "replay_data=");
    EXPECT_EQ(server.events(), "callback {} null");
}

const std::vector<RequestRow> recordRequests = {
    {"GetGuildWarCurrentSeasonTotalRanking",
     [](auto& s) { return s.player.guild().GetGuildWarCurrentSeasonTotalRanking(s.callback()); },
     "guildArena/getRankList", R"("rank":[{"id":6,"rank":1}],"myguild":{"id":5,"rank":7})",
     "callback {myGuildInfo={id=5 rank=7} top100=[{id=6 rank=1}]}", "error ERR, box ERR [] 100000"},
    {"GetGuildWarPreviousSeasonTotalRanking",
     [](auto& s) { return s.player.guild().GetGuildWarPreviousSeasonTotalRanking(s.callback()); },
     "guildArena/getPrevRankList", "", "callback {}", "error ERR, box ERR [] 100000"},
    {"GetGuildWarDefenceBattleRecords",
     [](auto& s) { return s.player.guild().GetGuildWarDefenceBattleRecords(2, s.callback()); },
     "guildArena/getBattleLog battle_type=DEFENCE prev_date=2",
     R"("opponent_guild_info":{"id":6},"list":[{"battle_id":70,"status":"WIN"}],"result_info":[{"guild_id":5}])",
     "callback {id=6 leader=0} [{battle_id=70 status=WIN}] [{guild_id=5}]", "error ERR, box ERR [] 100000"},
    {"GetGuildWarOffenceBattleRecords",
     [](auto& s) { return s.player.guild().GetGuildWarOffenceBattleRecords(0, s.callback()); },
     "guildArena/getBattleLog battle_type=ATTACK prev_date=0", "", "callback null [] []",
     "error ERR, box ERR [] 100000"},
    {"GetGuildWarBattleReplayData",
     [](auto& s) { return s.player.guild().GetGuildWarBattleReplayData(70, s.callback()); },
     "guildArena/getBattleReplay battle_id=70", R"("replay":"{report}")", "callback {report}",
     "error ERR, box ERR [] 100000"},
};

TEST(GuildWarRecordRequests, SendFormsAndApplyAnswers) { check(recordRequests); }

} // namespace game
