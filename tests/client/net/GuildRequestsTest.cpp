#include <gtest/gtest.h>

#include "client/lobby/WorldMapScript.h"
#include "client/model/requests/GuildRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildInfo.h"
#include "client/records/GuildRaidInfo.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RuneInformation.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"
#include "engine/core/World.h"
#include "engine/widgets/Localization.h"
#include "tests/client/net/GameServer.h"

namespace game {

static void givenAMember(GameServer& server) {
    Localization::clear();
    Localization::merge(
        "KEY,English\n"
        "Text_GuildChat_LeaveGuild,{0} has left\n"
        "Text_GuildChat_LeaveGuildRaid,\"{0}, zone {1}: {2}\"\n"
        "Text_NonGuild_Introduce,Welcome\n");
    auto& user = *server.player.userinfo;
    user.username = "Ann";
    user.guildId = 5;
    user.guildName = "Owls";
    user.world_buff = {{WORLD_BUFF_TYPE::GUILD_GOLD, make<BuffInfo>()}};
}

const std::vector<RequestRow> guildRequests = {
    {"GetGuildRecommentList", [](auto& s) { return s.player.guild().GetGuildRecommentList(true, s.callback()); },
     "getGuildRecommendList joinable=1", R"("list":[{"id":6,"name":"Bears"}])", "callback [{id=6 name=Bears}]",
     "callback null"},
    {"GetGuildRecommentList, closed ones too",
     [](auto& s) { return s.player.guild().GetGuildRecommentList(false, s.callback()); },
     "getGuildRecommendList joinable=0", "", "callback []", "callback null"},
    {"GetGuildAwaitingList", [](auto& s) { return s.player.guild().GetGuildAwaitingList(s.callback()); },
     "getGuildAwaitingList", R"("list":[{"id":6,"join_request_date":"2024-05-01 10:00:00"}])",
     "callback [{id=6 join_request_date=05/01/2024 10:00:00}]", "callback null"},
    {"GetGuildSearch", [](auto& s) { return s.player.guild().GetGuildSearch(" Bears", s.callback()); },
     "getGuildSearch name= Bears", R"("info":{"id":6})", "callback {id=6}", "callback null, error ERR"},
    {"GetGuildInfo of the own guild", [](auto& s) { return s.player.guild().GetGuildInfo(5, s.callback()); },
     "getGuildInfo id=5 syncmode=true", R"("info":{"id":5,"name":"Hawks","emblem":3,"guild_members":[]})",
     "userinfo.guildName=Hawks, userinfo.guildEmblem=3, "
     "userinfo.lastUpdatedGuildInfo={id=5 name=Hawks emblem=3 guild_members=[{pzguid=1000 name=Ann}]}, "
     "callback {id=5 name=Hawks emblem=3 guild_members=[{pzguid=1000 name=Ann}]}",
     "callback null, error ERR, box ERR [] 100000"},
    {"GetGuildInfo without the number that the game has sent",
     [](auto& s) { return s.player.guild().GetGuildInfo(5, s.callback()); }, "getGuildInfo id=5 syncmode=true",
     R"("info":{"name":"Hawks"})",
     "userinfo.guildName=Hawks, userinfo.lastUpdatedGuildInfo={id=5 name=Hawks guild_members=[{pzguid=1000 "
     "name=Ann}]}, "
     "callback {id=5 name=Hawks guild_members=[{pzguid=1000 name=Ann}]}",
     "callback null, error ERR, box ERR [] 100000"},
    {"GetGuildInfo of another", [](auto& s) { return s.player.guild().GetGuildInfo(6, s.callback()); },
     "getGuildInfo id=6", R"("info":{"id":6,"name":"Bears"})", "callback {id=6 name=Bears}",
     "callback null, error ERR, box ERR [] 100000"},
    {"GetGuildInfo after being exiled", [](auto& s) { return s.player.guild().GetGuildInfo(5, s.callback()); },
     "getGuildInfo id=5 syncmode=true", R"("guildId":0,"info":{"id":5,"name":"Hawks"})",
     "userinfo.guildId=0, callback {id=5 name=Hawks}", "callback null, error ERR, box ERR [] 100000"},
    {"RequestGuildJoin", [](auto& s) { return s.player.guild().RequestGuildJoin(6, s.callback()); },
     "requestGuildJoin id=6", R"("directJoined":true)", "userinfo.guildId=6, callback true",
     "callback false, box ERR [] 15000"},
    {"RequestGuildJoin that waits for the master",
     [](auto& s) { return s.player.guild().RequestGuildJoin(6, s.callback()); }, "requestGuildJoin id=6", "",
     "callback false", "callback false, box ERR [] 15000"},
    {"CancelGuildJoin", [](auto& s) { return s.player.guild().CancelGuildJoin(6, s.callback()); },
     "cancelGuildJoin id=6", "", "callback true", "callback false, error ERR"},
    {"CreateGuild", [](auto& s) { return s.player.guild().CreateGuild(" Night Owls\n", true, s.callback()); },
     "createGuild name=Night Owls join_free=1 notice=Welcome introduce=Text_Guild_BaseNotice", R"("guildId":9)",
     "userinfo.gold=23456, userinfo.guildId=9, callback true", "callback false, box ERR [] 15000"},
    {"UpdateGuildInfo", [](auto& s) { return s.player.guild().UpdateGuildInfo("Hi", "We"); },
     "updateGuildInfo notice=Hi introduce=We", "", "", "box ERR [] 10000, error ERR left"},
    {"UpdateGuildInfo of one text", [](auto& s) { return s.player.guild().UpdateGuildInfo("", "We"); },
     "updateGuildInfo introduce=We", "", "", "box ERR [] 10000, error ERR left"},
    {"UpdateGuildInfo of nothing", [](auto& s) { return s.player.guild().UpdateGuildInfo("", ""); }, "", "", "", ""},
    {"SetGuildJoinType", [](auto& s) { return s.player.guild().SetGuildJoinType(5, false, s.callback()); },
     "setGuildJoinType free=false", "", "callback true", "callback false, error ERR, box ERR [] 10000 left"},
    {"AgreeGuildRequest", [](auto& s) { return s.player.guild().AgreeGuildRequest(5, 2001, s.callback()); },
     "agreeGuildRequest id=5 target=2001", "", "callback true", "box ERR [] 10000, error ERR left"},
    {"RejectGuildRequest", [](auto& s) { return s.player.guild().RejectGuildRequest(5, 2001); },
     "rejectGuildRequest id=5 target=2001", "", "", "box ERR [] 10000, error ERR left"},
    {"ExileGuildMemeber", [](auto& s) { return s.player.guild().ExileGuildMemeber(2001, s.callback()); },
     "exileGuildMember target=2001", "", "callback true", "box ERR [] 10000, error ERR left"},
    {"ChangeGuildOwner", [](auto& s) { return s.player.guild().ChangeGuildOwner(2001); },
     "changeGuildOwner target=2001", "", "", "box ERR [] 10000, error ERR left"},
    {"WithdrawalGuild", [](auto& s) { return s.player.guild().WithdrawalGuild(); }, "withdrawalGuild", R"("guildId":0)",
     R"(userinfo.guildId=0, guild 5 hears "Ann has left")", "box ERR [] 10000, error ERR left"},
    {"DeleteGuild", [](auto& s) { return s.player.guild().DeleteGuild(s.callback()); }, "deleteGuild", "",
     "userinfo.guildId=0, callback true", "callback false, box ERR [] 10000, error ERR left"},
    {"GetGuildMemberLeaderInfo", [](auto& s) { return s.player.guild().GetGuildMemberLeaderInfo(2001, s.callback()); },
     "getFriendLeaderInfo friend_pzguid=2001", R"("leader":{"id":9})", "callback {id=9} {} {}",
     "box ERR [] 10000, error ERR, callback null null null left"},
};

TEST(GuildRequests, SendFormsAndApplyAnswers) { check(guildRequests, givenAMember); }

TEST(GuildRequests, UnreadableAnswersCallBackBeforeQuitting) {
    struct {
        const char* act;
        std::function<Task<>(GameServer&)> ask;
        const char* callback;
        bool ends;
    } rows[] = {
        {"getGuildRecommendList", [](auto& s) { return s.player.guild().GetGuildRecommentList(true, s.callback()); },
         "callback null", true},
        {"getGuildAwaitingList", [](auto& s) { return s.player.guild().GetGuildAwaitingList(s.callback()); },
         "callback null", true},
        {"getGuildSearch", [](auto& s) { return s.player.guild().GetGuildSearch("x", s.callback()); }, "callback null",
         false},
        {"getGuildInfo", [](auto& s) { return s.player.guild().GetGuildInfo(5, s.callback()); }, "callback null",
         false},
        {"requestGuildJoin", [](auto& s) { return s.player.guild().RequestGuildJoin(5, s.callback()); },
         "callback false", false},
    };
    for (auto& row : rows) {
        SCOPED_TRACE(row.act);
        GameServer server;
        server.answers[row.act] = R"("list":7,"info":7,"directJoined":"x")";
        EXPECT_EQ(server.run(row.ask(server)), row.ends);
        std::string end = row.ends ? "" : ", box Error_NetworkUnknown [Text_Quit] 200000, quits";
        EXPECT_TRUE(server.events().ends_with(row.callback + end));
    }
}

const std::vector<RequestRow> activityRequests = {
    {"RequestGuildCheck", [](auto& s) { return s.player.guild().RequestGuildCheck(s.callback()); }, "requestGuildCheck",
     "", "callback true", "callback false, box ERR [] 10000, error ERR left"},
    {"RequestGuildCheckReward", [](auto& s) { return s.player.guild().RequestGuildCheckReward(s.callback()); },
     "requestGuildCheckReward", R"("checkReward":3)", "callback 3", "callback 0, box ERR [] 10000, error ERR left"},
    {"RequestGuildRankInfo", [](auto& s) { return s.player.guild().RequestGuildRankInfo(s.callback()); },
     "getGuildRankList", R"("rank":[{"id":6,"rank":1,"total":9}])", "callback [{id=6 rank=1 total=9}]",
     "box ERR [] 10000, error ERR, callback null left"},
    {"RequestGuildLevelUp", [](auto& s) { return s.player.guild().RequestGuildLevelUp(s.callback()); },
     "requestGuildLevelUp", "", "callback true", "callback false, box ERR [] 10000, error ERR left"},
    {"RequestGuildContributionRankReward",
     [](auto& s) { return s.player.guild().RequestGuildContributionRankReward(s.callback()); },
     "requestGuildContributionRankReward", R"("rank":2,"weekContributionTotal":700,"pct":12)", "callback 2 12 700",
     "callback 0 0 0, box ERR [] 10000, error ERR left"},
    {"RequestGuildContributionReward",
     [](auto& s) { return s.player.guild().RequestGuildContributionReward(s.callback()); },
     "requestGuildContributionReward", R"("rank":2,"weekContributionTotal":700,"pct":12)", "callback 700",
     "callback -1, box ERR [] 10000, error ERR left"},
    {"RequestGuildBuff", [](auto& s) { return s.player.guild().RequestGuildBuff(s.callback()); }, "requestGuildBuff",
     R"("contribution":40,"world_buff":{"a":{"buff_type":"GUILD_EXP","buff_val":5},
        "b":{"buff_type":"GUILD_EXP","buff_val":7}})",
     "userinfo.world_buff.GUILD_EXP={buff_type=1 buff_val=7}, callback true 40",
     "callback false 0, box ERR [] 10000, error ERR left"},
    {"RequestGuildMark", [](auto& s) { return s.player.guild().RequestGuildMark(12, s.callback()); },
     "setGuildEmblem emblem=12", R"("gold":600)", "userinfo.gold=600, callback true",
     "callback false, box ERR [] 10000, error ERR left"},
    {"GetGuildHistroy", [](auto& s) { return s.player.guild().GetGuildHistroy(s.callback()); }, "getGuildHistory",
     R"("list":[{"type":"Leave","user1":"Bo"}])", "callback [{type=3 user1=Bo}]", "box ERR [] 10000, error ERR left"},
    {"GetGuildPointInfo", [](auto& s) { return s.player.guild().GetGuildPointInfo(s.callback()); }, "getGuildPoint",
     R"("point":30,"contrib":20,"refresh":true)", "callback true 30 20", "callback false 0 0"},
    {"BuyGuildShopGoods",
     [](auto& s) { return s.player.guild().BuyGuildShopGoods(PRODUCT_TYPE::GUILD_RANDOM_BOX, s.callback()); },
     "buyResource type=GUILD_RANDOM_BOX", R"("gold":1,"guildPoint":2)", "callback true", "error ERR, callback false"},
};

TEST(GuildActivityRequests, SendFormsAndApplyAnswers) { check(activityRequests, givenAMember); }

// ---- The raid ----

static Shared<Party> party() { return make<Party>(2, std::vector<int64_t>{11, 0, 13, 14, 15}); }
static Shared<GuildMemberInformation> borrowed() {
    auto member = make<GuildMemberInformation>();
    member->pzguid = 2001;
    return member;
}
static Shared<UserPlayData> fight() {
    auto data = make<UserPlayData>();
    data->clear_zone = 2;
    data->BOSS = 2147483647;
    data->ELITE_1 = 1;
    data->ELITE_4 = 2;
    return data;
}
static const std::string fightText =
    R"(play_data={"dungeon_id":0,"play_time":0,"clear_zone":2,"zone_count":0,"cat_died":false,"characters":[],)"
    R"("opponents":[],"Kills":[],"BOSS":2147483647,"ELITE_1":1,"ELITE_2":0,"ELITE_3":0,"ELITE_4":2,)"
    R"("remainMyHeroCount":0,"remainOpponentHeroCount":0,"WorldBossScore":0})";

const std::vector<RequestRow> raidRequests = {
    {"GetGuildRaidInfo", [](auto& s) { return s.player.guild().GetGuildRaidInfo(5, s.callback(), true); },
     "getGuildRaidInfo",
     R"("info":{"join_count":2,"raid_close_datetime":"2024-05-03 00:00:00","used_char_infos":[1]},
        "exclude_hero_ids":["11","12"],"exclude_member_pzguids":["2001","x"],"member_damage_dict":{"2001":70},
        "prev_member_damage_dict":{"2002":80,"":1},"member_join_count_dict":{"2001":1})",
     R"(myRaidCost=2, myRaidCloseDate=05/03/2024 00:00:00, error Invalid uid "x", error Invalid uid "", )"
     "callback {join_count=2 used_char_infos=[11 12] member_damage_dict={2001=70} "
     "prev_member_damage_dict={2002=80} member_join_count_dict={2001=1} used_member_pzguid=[2001] "
     "raid_close_datetime=05/03/2024 00:00:00}",
     "callback null, box ERR [] 10000, error ERR left"},
    {"GetGuildRaidInfo without a box",
     [](auto& s) { return s.player.guild().GetGuildRaidInfo(5, s.callback(), false); }, "getGuildRaidInfo",
     R"("info":{"join_count":1})", "myRaidCost=1, callback {join_count=1}", "callback null"},
    {"the lobby's look at the raid",
     [](auto&) {
         auto& lobby = World::make("Lobby").add<WorldMapScript>();
         lobby.Component::setEnabled(false);
         return lobby.InitializeGuildRaid();
     },
     // The lobby sends this request after each battle, so a refusal shows no box.
     "getGuildRaidInfo", R"("info":{"join_count":1})", "myRaidCost=1", ""},
    {"SetGuildRaidDungeon", [](auto& s) { return s.player.guild().SetGuildRaidDungeon(3, s.callback()); },
     "setGuildRaidDungeon id=3", R"("isReserved":true)", "callback true",
     "error ERR, box ERR [] 100000, callback false"},
    {"EnterGuildRaidCheck",
     [](auto& s) { return s.player.guild().EnterGuildRaidCheck(party(), nullptr, s.callback()); },
     "guildRaidEnterCheck guildmember=0 partyMembers[]=11 partyMembers[]=0 partyMembers[]=13 "
     "partyMembers[]=14",
     R"("e":"HURRY")", "callback true HURRY", "error ERR, callback false ERR"},
    {"EnterGuildRaid", [](auto& s) { return s.player.guild().EnterGuildRaid(party(), borrowed(), s.callback()); },
     "guildRaidEnter guildmember=2001 partyMembers[]=11 partyMembers[]=0 partyMembers[]=13 partyMembers[]=14", "",
     "callback true ", "error ERR, callback false ERR"},
    {"ClearGuildRaidZone", [](auto& s) { return s.player.guild().ClearGuildRaidZone(s.callback(), fight()); },
     "guildRaidClearZone " + fightText, "", "callback true", "error ERR, box ERR [] 100000, callback false"},
    {"LeaveGuildRaid", [](auto& s) { return s.player.guild().LeaveGuildRaid(DungeonLeaveReason::DEFEATED, fight()); },
     "guildRaidLeave " + fightText + " reason=DEFEATED", "", R"(guild 5 hears "Ann, zone 3: 2147483650")",
     "error ERR, box ERR [] 100000"},
    {"RequestGuildRaidReward", [](auto& s) { return s.player.guild().RequestGuildRaidReward(s.callback()); },
     "requestGuildRaidReward", R"("rewards":90)", "callback 90", "callback 0, box ERR [] 10000, error ERR left"},
};

TEST(GuildRaidRequests, SendFormsAndApplyAnswers) { check(raidRequests, givenAMember); }

} // namespace game
