#include <gtest/gtest.h>
#include "client/model/requests/HeroRequests.h"
#include "client/model/requests/ItemRequests.h"
#include "client/records/GemInformation.h"
#include "client/records/GrinderInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/UserInfo.h"

#include "tests/client/net/Belongings.h"

namespace game {

const std::vector<RequestRow> gemRequests = {
    {"GetUserGemInformation", [](auto& s) { return s.player.items().GetUserGemInformation(); }, "getGemInfo",
     R"("gemInfo":{"RedGems":{"count":[1,2]}})", "userGemInfo.RedGems={count=[1 2]}", "error ERR"},
    {"RefineGem", [](auto& s) { return s.player.items().RefineGem(GEM_TYPE::GRAY_GEM, 2, true, s.callback()); },
     "refineGem gemType=GRAY_GEM grade=2 bDecomposition=True", R"("gold":500,"gems":{"GrayGems":{"count":[3]}})",
     "userinfo.gold=500, userGemInfo.GrayGems={count=[3]}, callback true", "error ERR, box ERR [] 100000"},
    {"RefineRainbowGem", [](auto& s) { return s.player.items().RefineRainbowGem(s.callback()); }, "refineRainbowGem",
     R"("gold":500,"gems":{"RainbowGems":{"count":[1]}})",
     "userinfo.gold=500, userGemInfo.RainbowGems={count=[1]}, callback true", "error ERR, box ERR [] 100000"},
    {"GetGrinderInformation keeps new marks", [](auto& s) { return s.player.items().GetGrinderInformation(); },
     "grinder/getInfo", R"("GrinderInfo":{"32":{"id":32,"grinderId":5}})",
     "GrinderInfos.32.grinderId=5, GrinderInfos.31 gone",
     "error ERR CHANGES GrinderInfos.31 gone, GrinderInfos.32 gone"},
    {"GrindingItem", [](auto& s) { return s.player.items().GrindingItem(16, 31); },
     "grinder/grinder item_id=16 grinder_id=31",
     R"("gold":500,"updateItem":{"id":16,"itemType":"ROBE","GrinderCount":1})",
     "userinfo.gold=500, newItemInfo.16.GrinderCount=1, GrinderInfos.31 gone", "error ERR"},
    {"GrindingItem without a result", [](auto& s) { return s.player.items().GrindingItem(16, 31); },
     "grinder/grinder item_id=16 grinder_id=31", R"("gold":500)", "userinfo.gold=500", "error ERR"},
    {"ItemGrinderReset", [](auto& s) { return s.player.items().ItemGrinderReset(16); }, "grinder/reset id=16",
     R"("soulcoin":70,"updateItem":{"id":16,"itemType":"ROBE","level":3})",
     "userinfo.soulcoin=70, newItemInfo.16.level=3", "error ERR"},
    {"ItemGrinderReset without a price", [](auto& s) { return s.player.items().ItemGrinderReset(16); },
     "grinder/reset id=16", R"("soulcoin":null)", "", "error ERR"},
    {"SellGrinder", [](auto& s) { return s.player.items().SellGrinder({32, 99}); }, "grinder/sell ids[]=32 ids[]=99",
     R"("gold":500)", "userinfo.gold=500, GrinderInfos.32 gone", "error ERR"},
};

TEST(GemRequests, SendFormsAndApplyAnswers) {
    check(gemRequests, [](GameServer& server) {
        givenBelongings(server);
        server.player.userinfo->soulcoin = 5;
    });
}

TEST(GemRequests, AnAnswerWithoutGemsMeansThatTheLastAreSpent) {
    const std::function<Task<>(GameServer&)> ways[] = {[](auto& s) {
                                                           return s.player.items().RefineGem(GEM_TYPE::RED_GEM, 0,
                                                                                             false);
                                                       },
                                                       [](auto& s) { return s.player.items().RefineRainbowGem(); },
                                                       [](auto& s) { return s.player.heroes().AwakeHero(2); }};
    for (auto& spend : ways) {
        GameServer server;
        server.answers["getGemInfo"] = R"("gemInfo":{"RedGems":{"count":[10]}})";
        server.run(server.player.items().GetUserGemInformation());
        server.answers["heroAwaken"] = R"("resultHero":{"id":2,"vnum":101})";
        server.run(spend(server));
        EXPECT_EQ(server.player.userGemInfo->GetAmount(GEM_TYPE::RED_GEM, 1), 0);
    }
}

TEST(GemRequests, AShortListHasNoneOfTheOtherGrades) {
    GameServer server;
    server.answers["getGemInfo"] = R"("gemInfo":{"RedGems":{"count":[2]}})";
    server.run(server.player.items().GetUserGemInformation());
    const UserGemInformation& gems = *server.player.userGemInfo;
    EXPECT_EQ(gems.GetAmount(GEM_TYPE::RED_GEM, 1), 2);
    EXPECT_EQ(gems.GetAmount(REWARD_TYPE::GEM_RED, 3), 0);
    EXPECT_EQ(gems.GetAmount(GEM_TYPE::BLUE_GEM, 1), 0);
    EXPECT_THROW(gems.GetAmount(GEM_TYPE::RED_GEM, 0), IndexError);
}

} // namespace game
