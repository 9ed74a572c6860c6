#include <gtest/gtest.h>

#include "client/battle/entry/EnterStageScript.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GemInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/LobbyRecords.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RewardInfo.h"
#include "client/records/RuneInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"
#include "engine/core/Scene.h"
#include "engine/core/World.h"
#include "engine/widgets/Localization.h"
#include "tests/client/net/BattleStart.h"
#include "tests/client/net/GameServer.h"

namespace game {

static Shared<UserPlayData> playData() {
    auto data = make<UserPlayData>();
    data->dungeon_id = 77;
    data->cat_died = true;
    data->clear_zone = 2;
    data->zone_count = 3;
    return data;
}

TEST(WorldRequests, SendFormsAndApplyAnswers) {
    auto given = [](GameServer& server) {
        server.player.SetGoldenCatCoinCurrentBattle(60);
        server.player.battleRewards.emplace();
        server.player.userinfo->world_buff = {{WORLD_BUFF_TYPE::GUILD_GOLD, make<BuffInfo>()}};
        server.player.propDungeonInfos["PROP_1_EASY"] = make<ActInfo>();
    };
    check(
        {
            {"GetWorldInfo", [](GameServer& s) { return s.player.world().GetWorldInfo(WORLD_TYPE::PROP); },
             "getWorldInfo world_type=PROP", R"("worldInfos":{"PROP_2_EASY":{"stageInfos":{"1":{"clear":true}}}})",
             "propDungeonInfos.PROP_2_EASY={stageInfos={1={clear=true}}}, propDungeonInfos.PROP_1_EASY gone",
             "error ERR"},
            {"GetWorldInfo without progress",
             [](GameServer& s) { return s.player.world().GetWorldInfo(WORLD_TYPE::ARENA_OFFENSE); },
             "getWorldInfo world_type=ARENA_OFFENSE", R"("worldInfos":{"PROP_2_EASY":{}})", "", "error ERR"},
            {"GetWorldBuffInfo", [](GameServer& s) { return s.player.world().GetWorldBuffInfo(); }, "getWorldBuffInfo",
             R"("world_buff":{"x":{"buff_type":"GUILD_EXP","buff_val":5}})",
             "userinfo.world_buff.GUILD_EXP={buff_type=1 buff_val=5}", "log ERR, box ERR [Text_OK] 15000"},
            {"GetDungeonOpenInfo",
             [](GameServer& s) { return s.player.world().GetDungeonOpenInfo(WORLD_TYPE::ADVENT); },
             "getDungeonOpenInfo world_type=ADVENT", R"("world_type":"SOUL","close_date":"2024-05-09T00:00:00")",
             "dungeonCloseTimes.ADVENT=05/09/2024 00:00:00", "log ERR, box ERR [Text_OK] 15000"},
            {"DungeonEnter",
             [](GameServer& s) {
                 return s.player.world().DungeonEnter(WORLD_TYPE::GOLDENCAT, 1, 12,
                                                      make<Party>(2, std::vector<int64_t>{11, 0, 13, 14, 15}),
                                                      DUNGEON_DIFFICULTY::HELL, true, s.callback());
             },
             "dungeonEnter world_type=GOLDENCAT chapter=1 stage=12 difficulty=HELL partyLeader=2 "
             "isAutoRepeat=True "
             "partyMembers[]=11 partyMembers[]=0 partyMembers[]=13 partyMembers[]=14",
             R"("userLevel":9,"dungeonCost":1,"goldenticket":2,"adventCost":3,"guerillaCost":4,"goldencat_mode":true,
                "rewards":[{"reward":"GOLD","value0":"500"}])",
             "userinfo.adventCost=3, userinfo.dungeonCost=1, userinfo.goldenticket=2, "
             "userinfo.guerillaCost=4, "
             "battleRewards=[{reward=5 value0=500}], loot_battle_coins=0, callback true true",
             "error ERR, box ERR [] 100000, callback false false CHANGES loot_battle_coins=0"},
            {"DungeonLeave",
             [](GameServer& s) {
                 return s.player.world().DungeonLeave(DungeonLeaveReason::CLEAR, playData(), s.callback());
             },
             R"(dungeonLeave reason=CLEAR play_data={"dungeon_id":77,"play_time":0,"clear_zone":2,"zone_count":3,)"
             R"("cat_died":true,"characters":[],"opponents":[],"Kills":[],"BOSS":0,"ELITE_1":0,"ELITE_2":0,)"
             R"("ELITE_3":0,"ELITE_4":0,"remainMyHeroCount":0,"remainOpponentHeroCount":0,"WorldBossScore":0})"
             " coins=60 cat_died=true clear_zone=2 zone_count=3; updateInfo",
             R"("bFirstDefeat":true,"prevBestPlayTime":44,"rankInfo":{"rank":3},"soulDungeonCost":6)",
             "userinfo.soulDungeonCost=6, battleRewards=null, prev_Level=1, "
             "callback {reward={} bFirstDefeat=true prevBestPlayTime=44 rankInfo={rank=3}}",
             "error ERR, box ERR [Text_Quit] 200000, quits"},
            {"DungeonLeave without a fight",
             [](GameServer& s) { return s.player.world().DungeonLeave(DungeonLeaveReason::SURRENDER, nullptr, {}); },
             "dungeonLeave reason=SURRENDER; updateInfo", "", "battleRewards=null, prev_Level=1",
             "error ERR, box ERR [Text_Quit] 200000, quits"},
            {"DungeonRevive", [](GameServer& s) { return s.player.world().DungeonRevive(s.callback()); },
             "dungeonRevive", "", "callback true", "error ERR, callback false"},
            {"GetDungeonRankInfo",
             [](GameServer& s) {
                 return s.player.world().GetDungeonRankInfo(UserDataManager::DUNGEON_RANK_MODE::Guild,
                                                            WORLD_TYPE::DUNGEON, 3, 4, DUNGEON_DIFFICULTY::HARD,
                                                            s.callback());
             },
             "getDungeonRankInfo mode=Guild world_type=DUNGEON chapter=3 stage=4 difficulty=HARD",
             R"("rankInfos":[{"rank":1,"pzguid":2000}])", "callback true [{rank=1 pzguid=2000}]",
             "error ERR, callback false null"},
            {"GetUnlockedPropDungeonInfo",
             [](GameServer& s) { return s.player.world().GetUnlockedPropDungeonInfo(s.callback()); }, "prop/getInfo",
             R"("info":{"2":"2024-05-01 10:00:00","x":"2024-05-01 10:00:00"})",
             R"(error Invalid dungeon number "x", callback {2=05/01/2024 10:00:00})", "error ERR, box ERR [] 100000"},
            {"UnlockPropDungeon", [](GameServer& s) { return s.player.world().UnlockPropDungeon(4, s.callback()); },
             "prop/open prop=4", R"("cash":90)", "userinfo.cash=90, callback true",
             "callback false, error ERR, box ERR [] 100000"},
        },
        given);
}

TEST(WorldRequests, OnlyLaterLoadsMarkStagesAsNewUntilTheMapHasToldIt) {
    GameServer server;
    auto look = [&](const char* acts) {
        server.answers["getWorldInfo"] = std::string(R"("worldInfos":)") + acts;
        server.run(server.player.world().GetWorldInfo(WORLD_TYPE::DUNGEON));
        return GameServer::brief(toJson(server.player.worldInfos));
    };
    EXPECT_EQ(look(R"({"DUNGEON_1_EASY":{"stageInfos":{"1":{}}}})"), "{DUNGEON_1_EASY={stageInfos={1={}}}}");
    EXPECT_EQ(look(R"({"DUNGEON_1_EASY":{"stageInfos":{"1":{},"2":{}}},"DUNGEON_2_EASY":{"stageInfos":{"1":{}}}})"),
              "{DUNGEON_1_EASY={stageInfos={1={} 2={bNewStage=true}}} "
              "DUNGEON_2_EASY={stageInfos={1={bNewStage=true}}}}");
    // The map does this when it has shown the new stage.
    server.player.worldInfos.at("DUNGEON_1_EASY")->stageInfos.at("2")->bNewStage = false;
    EXPECT_EQ(look(R"({"DUNGEON_1_EASY":{"stageInfos":{"2":{}}},"DUNGEON_2_EASY":{"stageInfos":{"1":{}}}})"),
              "{DUNGEON_1_EASY={stageInfos={2={}}} DUNGEON_2_EASY={stageInfos={1={bNewStage=true}}}}");
    EXPECT_EQ(look("null"), "{}");
}

// If the server refuses to list the won stages, the game must ask again. Otherwise, most of the town would stay locked
// until the next start.
TEST(WorldRequests, AsksForTheFirstStagesUntilTheyCome) {
    GameServer server;
    int refusals = 2;
    server.answers["getWorldInfo"] = R"("worldInfos":{"DUNGEON_1_EASY":{"stageInfos":{"1":{"clear":true}}}})";
    server.changeAnswer = [&](auto& request, std::string& text) {
        if (request.act == "getWorldInfo" && refusals-- > 0) text = R"({"r":false,"e":"ERR"})";
    };
    server.run(server.player.world().GetWorldInfo(WORLD_TYPE::DUNGEON));
    ASSERT_EQ(server.boxes.shown.size(), 2u);
    EXPECT_EQ(server.boxes.shown[0].text, "ERR"); // the server's reason for the refusal
    EXPECT_TRUE(server.player.worldInfos.contains("DUNGEON_1_EASY"));
    // Once the stages are known, a refusal leaves them as they are, and no box asks whether to retry.
    refusals = 1;
    server.run(server.player.world().GetWorldInfo(WORLD_TYPE::DUNGEON));
    EXPECT_EQ(server.boxes.shown.size(), 2u);
    EXPECT_TRUE(server.player.worldInfos.contains("DUNGEON_1_EASY"));
}

// During the tutorial, heroes can't die. The tutorial must end when the list of stages shows that stage 1-5 is won.
TEST(WorldRequests, HeroesCanFallOnceTheLessonsAreOver) {
    for (const int won : {4, 5}) {
        GameServer server;
        server.player.bTutorialEnd = false;
        const std::string stage = "\"" + std::to_string(won) + "\"";
        server.answers["getWorldInfo"] =
            R"("worldInfos":{"DUNGEON_1_EASY":{"stageInfos":{)" + stage + R"(:{"clear":true}}}})";
        server.run(server.player.world().GetWorldInfo(WORLD_TYPE::DUNGEON));
        EXPECT_EQ(server.player.bTutorialEnd, won == 5) << won;
    }
}

TEST(WorldRequests, AStageWithoutACloseDateNeverCloses) {
    GameServer server;
    server.answers["getWorldInfo"] =
        R"("worldInfos":{"DUNGEON_1_EASY":{"stageInfos":{"1":{},"2":{"closeDate":"2024-04-30 12:00:00"}}}})";
    server.run(server.player.world().GetWorldInfo(WORLD_TYPE::DUNGEON));
    const auto stage = [&](int number) {
        return server.player.GetStageInfo(WORLD_TYPE::DUNGEON, 1, number, DUNGEON_DIFFICULTY::EASY);
    };
    EXPECT_FALSE(stage(1)->CLOSED());
    EXPECT_TRUE(stage(2)->CLOSED());
}

TEST(WorldRequests, OnlyTheOpeningOfTheTownShowsRefusals) {
    for (bool isOpening : {true, false}) {
        GameServer server;
        auto& lobby = World::make("Lobby").add<WorldMapScript>();
        lobby.Component::setEnabled(false);
        server.changeAnswer = [](const GameServer::Request& request, std::string& answer) {
            const bool isVital = request.act == "checkVersion" || request.act == "getWorldInfo";
            if (!isVital) answer = R"({"r":false,"e":"ERR"})";
        };
        server.run(lobby.RenewPlayer(isOpening));
        EXPECT_EQ(server.boxes.shown.size(), isOpening ? 3u : 0u) << server.sentText();
    }
}

TEST(WorldRequests, ARefusedEndOfAFightSaysWhyTheGameCloses) {
    const std::pair<const char*, const char*> cases[] = {{"ERR_FULL", "Error_ERR_FULL"},
                                                         {"ERR_NO_BATTLE", "Error_NetworkUnknown"},
                                                         {"", "Error_NetworkUnknown"},
                                                         {"This fight is over.", "This fight is over."}};
    for (auto& [answer, shown] : cases) {
        GameServer server;
        Localization::merge("KEY,English\nError_ERR_FULL,The inn is full.\n");
        server.answers["dungeonLeave"] = format(R"("r":false,"e":"{0}")", answer);
        server.run(server.player.world().DungeonLeave(DungeonLeaveReason::CLEAR, nullptr, server.callback()));
        const char* logged = *answer ? answer : "Refused without a reason in \"e\"";
        EXPECT_EQ(server.events(), format("error {0}, box {1} [Text_Quit] 200000, quits", logged, shown));
    }
}

// The server does not know battles of the second arena, so the game must not report that the player has given up.
TEST(WorldRequests, GivingUpInTheSecondArenaAsksNothing) {
    GameServer server;
    server.run(EnterStageScript::Surrender(WORLD_TYPE::ARENATWO, 1));
    EXPECT_EQ(server.sentText(), "");
}

TEST(WorldRequests, OutdatedVersionReturnsToTheTitle) {
    GameServer server;
    server.answers["checkVersion"] = R"("versionInfo":{"status":"NEED_UPDATE"})";
    server.run(server.player.world().DungeonEnter(WORLD_TYPE::DUNGEON, 1, 1, make<Party>(), DUNGEON_DIFFICULTY::EASY,
                                                  false, server.callback()));
    World::run(5);
    EXPECT_EQ(server.sentText(), "");
    EXPECT_EQ(server.events(), "box Text_NeedUpdate [Text_OK] 10000");
    EXPECT_EQ(currentScene(), "Title");
}

TEST(WorldRequests, LeavingAFightAddsTheRewards) {
    GameServer server;
    auto& player = server.player;
    auto gems = make<GemInformation>();
    gems->count = {0, 1, 0};
    player.userGemInfo->RainbowGems = gems;
    player.userinfo->guildPoint = 70;
    player.userinfo->exp_bonus_expire = DateTime(2024, 5, 2);
    player.newItemInfo->set(8, make<NewItemInformation>());
    server.forgetChanges();
    server.answers["dungeonLeave"] =
        R"("battleReward":{"GOLD":100,"SOUL_COIN":1,"HEROADVENT_COST":2,"FRIENDSHIP":3,"HONOR":4,"DUNGEON_COST":2,
           "DUNGEON_COST_BY_RUNE":1,"ARENA_COST":5,"GOLDEN_TICKET":5000,"ITEM":[{"id":8,"level":3},null],
           "RUNE":[{"id":9}],"HERO":[{"id":7}],"GRINDER":[{"id":6}],"COSTUME":[{"cnum":5}],"NORMAL_SCROLL":3,
           "SOULSTONE":{"SOULSTONE_BLUE":5,"soulstone_pink":1},
           "GEM":{"rainbow_2":1,"rainbow_9":1,"rainbow":1,"pink_1":1,"red_1":1}})";
    server.run(player.world().DungeonLeave(DungeonLeaveReason::CLEAR, nullptr, {}));
    EXPECT_EQ(server.changes(),
              "userinfo.gold=123556, userinfo.friendshipScore=13, userinfo.honor=4, userinfo.soulcoin=1, "
              "userinfo.adventCost=12, userinfo.dungeonCost=14, userinfo.arenaCost=15, "
              "userinfo.goldenticket=5010, userGemInfo.RedGems={count=[1]}, userGemInfo.RainbowGems.count=[0 2 0], "
              "userSummonResourceInformation.soul_stones=[0 5 0 0 0], "
              "userSummonResourceInformation.normal_scroll=3, "
              "newItemInfo.8.id=8, newItemInfo.8.level=3, newItemInfo.8.bNewItem=true, "
              "runeInfo.9={id=9 bNewItem=true}, charInfo.7={id=7 bNewItem=true}, GrinderInfos.6={id=6 "
              "bNewItem=true}, "
              "costumeInfos=[{cnum=5}], prev_Level=1");
    EXPECT_EQ(server.events(), "error Unknown gem rainbow_9, error Unknown gem rainbow");

    server.answers["dungeonLeave"] =
        R"("battleReward":{"RARE_SCROLL":1,"GUILD_POINT":40,"EXP2X":"2024-05-03 00:00:00"})";
    server.run(player.world().DungeonLeave(DungeonLeaveReason::CLEAR, nullptr, {}));
    EXPECT_EQ(server.changes(),
              "userinfo.guildPoint=40, userinfo.exp_bonus_expire=05/03/2024 00:00:00, "
              "userSummonResourceInformation.rare_scroll=1, userSummonResourceInformation.bScrollGet=true");
}

TEST(WorldRequests, LeadThroughABattle) {
    GameServer server;
    server.answers["dungeonEnter"] = R"("dungeonCost":8,"rewards":[{"reward":"GOLD","value0":"500"}])";
    server.answers["dungeonLeave"] = R"("battleReward":{"GOLD":100,"ITEM":[{"id":8}]})";
    EXPECT_TRUE(server.run(fightOnce(server.player, 11, DungeonLeaveReason::CLEAR)));
    server.answers["dungeonEnter"] = R"("dungeonCost":5,"rewards":[{"reward":"GOLD","value0":"500"}])";
    server.answers["dungeonLeave"] = R"("battleReward":{"GOLD":100})";
    server.player.userinfo->dungeonCost = 8;
    EXPECT_TRUE(server.run(fightOnce(server.player, 11, DungeonLeaveReason::DEFEATED)));
}

} // namespace game
