#include <gtest/gtest.h>

#include "client/model/requests/QuestRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/LobbyRecords.h"
#include "client/records/NewItemInformation.h"
#include "client/records/RewardInformation.h"
#include "client/records/RuneInformation.h"
#include "client/records/ScenarioHeroInformation.h"
#include "client/records/UserInfo.h"
#include "engine/base/Log.h"
#include "engine/widgets/Localization.h"
#include "tests/client/data/TestHeroes.h"
#include "tests/client/net/Belongings.h"
#include "tests/client/net/OtherPlayers.h"

namespace game {

const std::vector<RequestRow> towerRequests = {
    {"GetTowerInfo", [](auto& s) { return s.player.world().GetTowerInfo(s.callback()); }, "getTowerInfo",
     R"("no":7,"nextResetDate":"2024-05-08","friendStageInfos":[{"dungeon_id":3}])",
     "callback {no=7 resetDate=05/08/2024 00:00:00 friendStageInfos=[{dungeon_id=3}]}", "box ERR [Text_OK] 15000"},
    {"GetTowerRank",
     [](auto& s) {
         return s.player.world().GetTowerRank(7, 1, 3, UserDataManager::TOWER_RANK_MODE::Guild, s.callback());
     },
     "getTowerRank no=7 page=1 limit=3 mode=Guild", R"("infos":[{"dungeon_id":3,"rank":1}],"totalPage":4)",
     "callback [{dungeon_id=3 rank=1}] 4", "error ERR"},
    {"GetTowerRank without entries",
     [](auto& s) {
         return s.player.world().GetTowerRank(7, 0, 3, UserDataManager::TOWER_RANK_MODE::All, s.callback());
     },
     "getTowerRank no=7 page=0 limit=3 mode=All", R"("totalPage":4)", "callback [] 4", "error ERR"},
    {"GetTowerMyInfo", [](auto& s) { return s.player.world().GetTowerMyInfo(s.callback()); }, "getMyHistory mode=Tower",
     R"("info":{"clearRank":9})", "callback {clearRank=9}", "error ERR"},
    {"GetTowerHistory", [](auto& s) { return s.player.world().GetTowerHistory(6, 10, s.callback()); },
     "getMyHistory mode=TowerHistory offset=6 limit=10", R"("info":[{"no":6,"stage":30}])",
     "callback [{no=6 stage=30}]", "error ERR"},
    {"GetCulvertInfo", [](auto& s) { return s.player.world().GetCulvertInfo(s.callback()); }, "culvert/culvertInfo",
     R"("info":{"openWeek":2})", "callback {openWeek=2}", "box ERR [] 10000, error ERR left"},
    {"GetCulvertInfo without a state", [](auto& s) { return s.player.world().GetCulvertInfo(s.callback()); },
     "culvert/culvertInfo", "", "callback {}", "box ERR [] 10000, error ERR left"},
    {"CulvertReset", [](auto& s) { return s.player.world().CulvertReset(s.callback()); }, "culvert/requestCulvertReset",
     "", "callback true", "box ERR [] 10000, error ERR left"},
    {"GetChapterRewardInfo", [](auto& s) { return s.player.quests().GetChapterRewardInfo(); }, "getMissionInfo",
     R"("missions":[{"id":3,"status":"FINISH"}])", "chapterRewardInfos=[{id=3 status=2}]", "error ERR"},
    {"GetChapterReward", [](auto& s) { return s.player.quests().GetChapterReward(3, s.callback()); },
     "getMissionReward id=3; updateInfo", R"("rewards":{"HONOR":5},"new_mission_id":4,"new_quests":[{"id":51}])",
     "userinfo.honor=5, questInfos.51={id=51}, prev_Level=1, callback {HONOR=5}", "error ERR, callback null"},
};

TEST(TowerRequests, SendFormsAndApplyAnswers) { check(towerRequests, givenBelongings); }

TEST(TowerRequests, ShowTheTowerAndTheCulvert) {
    GameServer server;
    server.answers["getTowerInfo"] =
        R"("no":7,"nextResetDate":"2024-05-08","friendStageInfos":[{"dungeon_id":3,"friendInfo":{"pzguid":2001}}])";
    server.answers["getTowerRank"] = R"("infos":[{"rank":1},{"rank":2}],"totalPage":4)";
    server.changeAnswer = [](const GameServer::Request& request, std::string& answer) {
        if (request.text() == "getMyHistory mode=Tower") answer = R"({"r":true,"info":{"clearRank":9}})";
    };
    server.answers["getMyHistory"] = R"("info":[{"no":7},{"no":8}])";
    server.answers["culvert/culvertInfo"] = R"("info":{"resetDate":"2024-05-08"})";
    server.answers["getMissionInfo"] = R"("missions":[{"id":3},{"id":4}])";
    EXPECT_TRUE(server.run(visitTower(server.player)));
    EXPECT_EQ(server.events(), "");
}

TEST(TowerRequests, ClosedTowerShowsItsOpeningDate) {
    GameServer server;
    Localization::merge("Key,English\nERR_CLOSED,Closed from {0} to {1}\n");
    server.answers["getTowerInfo"] =
        R"("r":false,"e":"ERR_CLOSED","closeDate":"2024-05-01","openDate":"2024-05-02 08:00:00")";
    server.run(server.player.world().GetTowerInfo(server.callback()));
    Localization::clear();
    EXPECT_EQ(server.events(), "box Closed from 05/01/2024 00:00:00 to 05/02/2024 08:00:00 [Text_OK] 15000");
}

TEST(TowerRequests, LoggedAnswerContainsNoSessionKey) {
    GameServer server;
    LogCapture log;
    server.answers["getMyHistory"] = R"("info":{"clearRank":9},"new_key":"Abcdefghijklmnopqrstuvwxyz012345")";
    server.run(server.player.world().GetTowerMyInfo({}));
    EXPECT_TRUE(log.contains("\"clearRank\":9"));
    EXPECT_FALSE(log.contains("Abcdefghijkl"));
}

// ---- Guest heroes ----

class GuestHeroes : public testing::Test {
protected:
    TestHeroes texts;
    GameServer server;

    GuestHeroes() {
        texts.texts["scenarioherodata"] =
            "id,ScenarioHero01Id,ScenarioHero01Star,ScenarioHero01Level,ScenarioHero01SkillLV01,"
            "ScenarioHero01SkillLV02,"
            "ScenarioHero05Id,ScenarioHero05Star,ScenarioHero05Level,ScenarioHero05SkillLV01,"
            "ScenarioHero05SkillLV02\n"
            "7,1200,3,20,2,1,1500,5,50,4,3\n";
        texts.texts["world_dungeon_proto"] =
            "id,world_type,act,stage,difficulty\n7,DUNGEON,1,1,HARD\n8,DUNGEON,1,2,HARD\n";
        texts.texts["skill_slots"] = "vnum,passive_maxlevel,leader_maxlevel\n1500,5,0\n";
        texts.load();
        GameDataTable::Instance().Initialize_UsableNPCData();
        GameDataTable::Instance().Initialize_WorldDungeonInfoTable();
        GameDataTable::Instance().Initialize_HeroSkillSlotTable();
    }
};

TEST_F(GuestHeroes, AreBuiltFromTheTables) {
    server.answers["getScenarioHeroInfo"] = R"("info":{"owner":1000,"proto_id":7,"hero5UseDate":"2024-04-30"})";
    ListOf<CharacterInformationScenario> guests;
    server.run(server.player.world().GetScenarioHeroInfo(WORLD_TYPE::DUNGEON, 1, 1, DUNGEON_DIFFICULTY::HARD,
                                                         [&](auto list) { guests = list; }));
    EXPECT_EQ(server.sentText(), "getScenarioHeroInfo proto_id=7");
    ASSERT_TRUE(guests);
    EXPECT_EQ(GameServer::brief(toJson(guests)),
              "[{id=1 level=20 star_rate=3 vnum=1200 skill_level_0=2 skill_max_level_0=2 skill_level_1=1 "
              "skill_max_level_1=1} {id=5 level=50 star_rate=5 vnum=1500 skill_level_0=4 skill_max_level_0=4 "
              "skill_level_1=3 skill_max_level_1=3 lastUseTime=04/30/2024 00:00:00}]");
    EXPECT_EQ((*guests)[1]->passive_level, 1);
    EXPECT_EQ((*guests)[1]->leader_level, 0);   // the hero has no leader skill
    EXPECT_EQ((*guests)[1]->info->proto_id, 7); // the hero keeps its ScenarioHeroInformation alive
    EXPECT_EQ((*guests)[0]->info->INFO(5), (*guests)[1]);
    EXPECT_EQ((*guests)[0]->info->INFO(2), nullptr);
}

TEST_F(GuestHeroes, AreSentBySlotNumber) {
    server.run(server.player.world().UseScenarioHero(WORLD_TYPE::DUNGEON, 1, 1, DUNGEON_DIFFICULTY::HARD, {1, 5},
                                                     server.callback()));
    EXPECT_EQ(server.sentText(), "useScenarioHero proto_id=7 slots[]=1 slots[]=5");
    server.answers["useScenarioHero"] = R"("r":false,"e":"ERR")";
    server.run(server.player.world().UseScenarioHero(WORLD_TYPE::DUNGEON, 1, 1, DUNGEON_DIFFICULTY::HARD, {},
                                                     server.callback()));
    EXPECT_EQ(server.events(), "callback true, error ERR");
}

TEST_F(GuestHeroes, AreNotRequestedForOtherStages) {
    LogCapture log;
    server.run(server.player.world().GetScenarioHeroInfo(WORLD_TYPE::DUNGEON, 1, 2, DUNGEON_DIFFICULTY::HARD,
                                                         server.callback()));
    server.run(server.player.world().UseScenarioHero(WORLD_TYPE::DUNGEON, 1, 2, DUNGEON_DIFFICULTY::HARD, {1},
                                                     server.callback()));
    EXPECT_EQ(server.sentText(), "");
    EXPECT_TRUE(log.contains("[GetScenarioHeroInfo] Not found data : DUNGEON 1 2 HARD"));
    EXPECT_TRUE(log.contains("[UseScenarioHero] Not found data : DUNGEON 1 2 HARD"));
}

} // namespace game
