#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "client/model/requests/AccountRequests.h"
#include "client/net/NetworkUtilFunctions.h"
#include "client/platform/OrvanePlatform.h"
#include "client/records/CharacterInformation.h"
#include "client/records/EventRecords.h"
#include "client/records/GemInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RuneInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "engine/base/Format.h"
#include "tests/client/net/GameServer.h"

namespace game {

static const char device[] =
    "duid=device-1 mem_avail=2147483648 mem_total=8589934592 mem_threshold=268435456 loc=ko-kr os=android "
    "v=6.27.0 "
    "account= push_token= deviceModel=Model deviceProcessor=Processor deviceGraphics=Graphics referrer= "
    "storeCd=google";

// All members that the answer to a login can have.
static const std::string all = R"(
        "new_key":"TheKeyOfTheNewSession00000000000","now":"2024-05-01 12:01:30.7","nidToken":"secret",
        "completed_quests":[{"id":40}],
        "userInfo":{"username":"Anna","pzguid":1000,"kId":"not this","dungeonCost":11,"arenaCost":12,"goldenticket":13,
            "soulDungeonCost":14,"friendshipScore":15,"honor":16,"soulcoin":17,"adventCost":18,"cash":19,"gold":20,
            "level":21,"exp":22,"leaderHeroID":7,"heroSlotBuyCount":23,"itemSlotBuyCount":24,"storeSlotBuyCount":25,
            "grinderSlotBuyCount":26,"runeSlotBuyCount":27,"guerillaCost":99,"exp_bonus_expire":"2024-06-01",
            "world_buff":{"GUILD_EXP":{"buff_type":"GUILD_EXP","buff_val":28}}},
        "mileage_point":29,"guild_point":30,"tutorial_end":2,
        "exploreOpenCost":31,"exploreImmediatelyCompleteCost":32,"awaitingFriendCount":1,"completedExploreCount":1,
        "charInfos":{"7":{"id":7,"itemSlot0":8,"itemSlot1":88,"runeSlot0":99,"runeSlot1":-1}},
        "itemInfo":{"8":{"id":8,"grade":"LEGEND"}},"RuneInfo":{"9":{"id":9}},"GrinderInfo":{"10":{"id":10},"x":{}},
        "gemInfo":{"RedGems":{"count":[1,2]}},"resourceInfo":{"normal_scroll":33},"costumeInfo":[{"cnum":34}],
        "partyInfo":[{"type":"DUNGEON","leader":1,"slot0":7,"slot1":77}],
        "mails":[{"id":2,"ExpiredTS":"2024-05-01 12:01:00"},{"id":3,"ExpiredTS":"2024-05-01 12:02:00"}],
        "attendance":{"book_id":35},"combo_attendance":{"combo":36},"new_attendance":{"progress":37},
        "limitedGoodsInfo":{"KEY_100":{"buy_count":38},"key_100":{"buy_count":39}},
        "daily_bonus_info":{"x":{"product_type":"MONTHLY"}},
        "guildInspectionContribStartDate":"2024-01-01","guildInspectionContribEndDate":"2024-01-02",
        "guildInspectionRaidStartDate":"2024-01-03","guildInspectionRaidEndDate":"2024-01-04",
        "guildInspectionRaidDay":[1],
        "guildArenaInspectionStartDate":"2024-01-05","guildArenaInspectionEndDate":"2024-01-06",
        "guildArenaSetPartyStartDate":"2024-01-07","guildArenaSetPartyEndDate":"2024-01-08",
        "guildArenaBattleStartDate":"2024-01-09","guildArenaBattleEndDate":"2024-01-10","guildArenaBattleWeek":[2],
        "guildArenaSeasonStartDate":"2024-01-11","guildArenaSeasonEndDate":"2024-01-12",
        "worldBossInspectionStartDate":"2024-01-13","worldBossInspectionEndDate":"2024-01-14",
        "worldBossInspectionDay":[3],"guildArenaSeasonReward":true,"propertyWeek":4,
        "event_url":"http://event","event_url2":"http://event2","event_url2_str":"Event",
        "event_url2_start_date":"2024-01-15","event_url2_end_date":"2024-01-16","cafe_url":"http://cafe")";

TEST(Login, LoadsThePlayer) {
    GameServer server;
    server.player.userinfo = nullptr;
    server.player.mailInfos->set(1, make<MailInformation>());
    server.forgetChanges();
    server.answers["login"] = all;
    server.answers["party/getFavorite"] = R"("now":"2024-05-01 12:01:30.7","favoritePartyInfo":[["7"]])";

    server.run(server.player.account().Login("", true, "tester", server.callback()));
    EXPECT_EQ(server.sent[0].text(),
              std::string("login GuestMode=true kId=device-1 kakao_id=device-1 kakao_user_id=device-1 "
                          "kakao_uuid=device-1 kakao_access_token= kaHeader= testidmode=true ") +
                  device);
    EXPECT_EQ(server.changes(),
              "userinfo={username=Anna pzguid=1000 leaderHeroID=7 kId=device-1 GuestMode=true level=21 exp=22 "
              "gold=20 "
              "cash=19 friendshipScore=15 honor=16 soulcoin=17 adventCost=18 dungeonCost=11 arenaCost=12 "
              "goldenticket=13 "
              "soulDungeonCost=14 heroSlotBuyCount=23 itemSlotBuyCount=24 storeSlotBuyCount=25 "
              "grinderSlotBuyCount=26 "
              "runeSlotBuyCount=27 guerillaCost=10 guildPoint=30 nidToken=secret exp_bonus_expire=06/01/2024 "
              "00:00:00 "
              "world_buff={GUILD_EXP={buff_type=1 buff_val=28}} MileagePoint=29}, "
              "userGemInfo.RedGems={count=[1 2]}, userSummonResourceInformation.normal_scroll=33, "
              "attendanceInfomation={book_id=35}, comboAttendanceInformation={combo=36}, "
              "newbieAttendanceInformation={progress=37}, limitedGoodsInformation.KEY_100={buy_count=38}, "
              "dailyBonusInformation.MONTHLY={product_type=54}, completedQuestInfos=[{id=40}], "
              "newItemInfo.8={id=8 grade=5}, runeInfo.9={id=9}, "
              "charInfo.7={id=7 itemSlot0=8}, mailInfos.3={id=3 ExpiredTS=05/01/2024 12:02:00}, mailInfos.1 gone, "
              "questInfos.40={id=40}, "
              "GrinderInfos.10={id=10}, costumeInfos=[{cnum=34}], "
              "guildContribInspectionStartDate=01/01/2024 00:00:00, guildContribInspectionEndDate=01/02/2024 "
              "00:00:00, "
              "guildRaidInspectionStartDate=01/03/2024 00:00:00, guildRaidInspectionEndDate=01/04/2024 00:00:00, "
              "guildRaidInspectionDay=[1], "
              "worldBossInspectionStartDate=01/13/2024 00:00:00, worldBossInspectionEndDate=01/14/2024 00:00:00, "
              "worldBossInspectionDay=[3], "
              "guildArenaInspectionStartDate=01/05/2024 00:00:00, guildArenaInspectionEndDate=01/06/2024 00:00:00, "
              "guildArenaSetPartyStartDate=01/07/2024 00:00:00, guildArenaSetPartyEndDate=01/08/2024 00:00:00, "
              "guildArenaBattleStartDate=01/09/2024 00:00:00, guildArenaBattleEndDate=01/10/2024 00:00:00, "
              "guildArenaBattleWeek=[2], "
              "guildArenaSeasonStartDate=01/11/2024 00:00:00, guildArenaSeasonEndDate=01/12/2024 00:00:00, "
              "guildArenaWeeklyReward=true, guildArenaSeasonReward=true, "
              "soulStoneShopInfo={propertyWeek=4 loginTime=05/01/2024 12:01:30}, heroFavorites=[[7]], "
              "event_server_url=http://event, notice_server_url=/notice/KV/ANDROID/inGame, "
              "cafe_serve_url=http://cafe, "
              "event_server_url2=http://event2, event_server_url2_str=Event, "
              "event_server_url2_start_date=01/15/2024 00:00:00, event_server_url2_end_date=01/16/2024 00:00:00, "
              "bTutorialEnd=false, partyInfo={DUNGEON={0={leader=1 slot0=7}}}, "
              "ExploreOpenCost=31, ExploreImmediatelyCompleteCost=32, hasNewExploreEvent=true, "
              "hasNewFriendEvent=true");
    EXPECT_EQ(server.events(), "error Invalid uid \"x\", callback true");
    EXPECT_EQ(NetworkUtilFunctions::CryptKey(), "TheKeyOfTheNewSession00000000000");

    checkMangled({"Login", [](GameServer& s) { return s.player.account().Login("", true, "", {}); }, "login", all}, {},
                 1000);
}

TEST(Login, NeedsOnlyTheUser) {
    using Json = nlohmann::ordered_json;
    const Json members = Json::parse("{" + all + "}");
    for (auto& [name, value] : members.items()) {
        if (name == "userInfo") continue;
        Json without = members, withEmpty = members;
        without.erase(name);
        withEmpty[name] = value.is_structured() ? Json::array() : Json(); // PHP writes an empty map like a list
        for (const Json& changed : {without, withEmpty}) {
            SCOPED_TRACE(name + ": " + (changed.contains(name) ? changed[name].dump() : "left out"));
            GameServer server;
            const std::string text = changed.dump();
            server.answers["login"] = text.substr(1, text.size() - 2);
            server.run(server.player.account().Login("", true, "tester", server.callback()));
            const std::string events = server.events();
            EXPECT_EQ(events.find("box"), events.npos) << events;
            EXPECT_TRUE(events.ends_with("callback true")) << events;
        }
    }
}

TEST(Login, SendsThePublisherAccount) {
    GameServer server;
    OrvanePlatform::userId = "567";
    OrvanePlatform::userSign = "signed";
    server.device.memory = {};
    server.answers["login"] = R"("userInfo":{"pzguid":1000})";
    server.answers["party/getFavorite"] = R"("favoritePartyInfo":[])";
    server.run(server.player.account().Login("", false, "", server.callback()));
    EXPECT_TRUE(
        server.sent[0].text().starts_with("login GuestMode=false kId=567 kakao_id=567 kakao_user_id=567 "
                                          "kakao_uuid=567 kakao_access_token= kaHeader= "
                                          "loginsign=signed duid=device-1 loc=ko-kr"));
    EXPECT_EQ(server.sent[0].pzguid, "1000"); // from the previous login
    EXPECT_EQ(server.player.userinfo->kId, "567");
    EXPECT_EQ(server.events(), "callback true");
}

TEST(Login, TakesWhatThePlayerLacksForNothing) {
    GameServer server;
    server.answers["login"] = R"("userInfo":{"pzguid":1000})";
    server.player.mailInfos->set(7, make<MailInformation>());
    server.run(server.player.account().Login("", true, "", server.callback()));
    EXPECT_TRUE(server.player.mailInfos->contains(7)) << "the answer says nothing about the letters";
    const UserInfo& user = *server.player.userinfo;
    EXPECT_EQ(user.username, "");
    EXPECT_EQ(user.level, 1);
    for (int amount : {user.exp, user.gold, user.friendshipScore, user.arenaCost, user.goldenticket, user.adventCost})
        EXPECT_EQ(amount, 0);
    EXPECT_EQ(server.events(), "callback true");

    server.answers["login"] = "";
    server.run(server.player.account().Login("", true, "", server.callback()));
    EXPECT_EQ(server.events(),
              "error The answer to login lacks \"userInfo\", error Error_BadAnswer, "
              "box Error_BadAnswer [Text_OK] 10000, callback false");
}

TEST(Login, LoadsTheGuildAndTheGuildWar) {
    GameServer server;
    server.player.userinfo = nullptr;
    server.answers["login"] = R"("userInfo":{"pzguid":1000,"guildId":5})";
    server.answers["party/getFavorite"] = R"("favoritePartyInfo":[])";
    server.answers["getGuildInfo"] = R"("info":{"id":5,"name":"Owls"})";
    server.answers["guildArena/info"] =
        R"("guild_infos":[{"id":5}],"guild_arena_info":[{"guild_id":5,"opponent_guild_id":6}])";
    server.run(server.player.account().Login("", true, "", server.callback()));
    EXPECT_TRUE(
        server.sentText().ends_with("; party/getFavorite; getGuildInfo id=5 syncmode=true; guildArena/info camp=0; "
                                    "guildArena/getParty type=GUILD_ARENA_DEFENCE is_copy=0; getWorldBuffInfo"));
    EXPECT_EQ(server.player.userinfo->guildName, "Owls");
    EXPECT_EQ(server.player.userinfo->guildWarOpponent, 6);
    EXPECT_EQ(server.events(), "callback true");
}

TEST(Login, DoesNotCallBackAfterALostSession) {
    GameServer server;
    server.answers["login"] = R"("new_key":"TheKeyOfTheNewSession00000000000","userInfo":{"pzguid":1000})";
    server.changeReply = [&](const GameServer::Request& request, auto&) {
        if (request.act == "login") server.forgetSession();
    };
    EXPECT_TRUE(server.run(server.player.account().Login("", true, "", server.callback())));
    EXPECT_EQ(server.events().find("callback"), std::string::npos);
    ASSERT_EQ(server.boxes.shown.size(), 1u);
    EXPECT_EQ(server.boxes.shown[0].text, "Text_SessionOut");
}

TEST(Login, WarnsOfALoginThatTheDeviceCannotKeep) {
    for (const bool quits : {true, false}) {
        GameServer server;
        server.device.facts.deviceIdFault = "no room";
        server.boxes.confirms = [&](const BoxText&) { return !quits; };
        server.run(server.player.account().Login("", true, "", server.callback()));
        ASSERT_FALSE(server.boxes.shown.empty());
        EXPECT_NE(server.boxes.shown[0].text.find("Text_LoginNotStored"), std::string::npos);
        EXPECT_EQ(server.sent.empty(), quits);
    }
}

TEST(Login, RefusalOffersToRestoreADeletedAccountOnce) {
    const std::string question = "error err_leave_user, box Text_AskRecoveryAccount [Text_Recovery|Text_No] 10000, ";
    struct {
        const char* code;
        bool confirms;
        std::string events;
        const char* requestEnd; // end of the last request; "recovery=1" asks the server to restore the account
    } rows[] = {
        {"ERR_FULL", true, "error ERR_FULL, box ERR_FULL [Text_OK] 10000, callback false", "storeCd=google"},
        {"err_leave_user", false, question + "callback false", "storeCd=google"},
        {"err_leave_user", true,
         question + "error err_leave_user, box Text_AccountDeleted [Text_OK] 10000, callback false",
         "storeCd=google recovery=1"},
    };
    for (auto& row : rows) {
        SCOPED_TRACE(row.events);
        GameServer server;
        server.boxes.confirms = [&](const BoxText&) { return row.confirms; };
        server.answers["login"] = format(R"("r":false,"e":"{0}")", row.code);
        EXPECT_TRUE(server.run(server.player.account().Login("", true, "", server.callback())));
        EXPECT_EQ(server.events(), row.events);
        EXPECT_TRUE(server.sent.back().text().ends_with(row.requestEnd));
        EXPECT_FALSE(server.player.bRecoveryLeaveUser);
        EXPECT_EQ(server.changes(), "");
    }
}

} // namespace game
