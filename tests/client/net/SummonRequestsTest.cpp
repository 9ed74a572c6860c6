#include <gtest/gtest.h>

#include "client/model/requests/ShopRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "tests/client/net/Belongings.h"

namespace game {

static const std::string box = "error ERR, box ERR [] 100000";

const std::vector<RequestRow> summonRequests = {
    {"SummonHero for scrolls",
     [](auto& s) { return s.player.shop().SummonHero(SUMMON_TYPE::RARE_SCROLL, 700010, s.callback(), true); },
     "summon type=RARE_SCROLL",
     R"("newHero":[{"id":3,"runeSlot1":-1}],"newItem":[{"id":16,"itemType":"ROBE","level":2}],"newGold":[100,200],
        "newCash":[5],"newMileage":7500,"summonResourceInfo":{"rare_scroll":4})",
     "userinfo.gold=300, userinfo.MileagePoint=7000, userSummonResourceInformation.rare_scroll=4, "
     "newItemInfo.16.level=2, charInfo.3.bNewItem=true, "
     "callback [{id=3 bNewItem=true}] [{id=16 level=2 itemType=3}] [100 200] [5]",
     box},
    {"SummonHero for soul stones",
     [](auto& s) { return s.player.shop().SummonHero(SUMMON_TYPE::SOUL_STONE, 700010, {}, true); },
     "summon type=SOUL_STONE vnum=700010",
     R"("newHero":[{"id":3,"vnum":700010,"runeSlot1":-1},{"id":2,"vnum":700010,"itemSlot1":13,"itemSlot5":14,
        "runeSlot1":22}],"newMileage":-5)",
     "charInfo.2.vnum=700010, charInfo.3.bNewItem=true, charInfo.3.vnum=700010, "
     "heroSoulStoneInfos={700010=2}",
     box},
    {"SummonHero without a hero",
     [](auto& s) { return s.player.shop().SummonHero(SUMMON_TYPE::NORMAL_SCROLL, 0, s.callback(), true); },
     "summon type=NORMAL_SCROLL", R"("summonResourceInfo":{"rare_scroll":4})",
     "error The answer to summon lacks \"newHero\", box Erro_NetworkUnknown [] 100000, callback [] [] [] [] left", box},
    {"SummonItem", [](auto& s) { return s.player.shop().SummonItem(SUMMON_TYPE::FRIEND_ITEM_SCROLL, [](auto) {}); },
     "summonItem resource=FRIEND_ITEM_SCROLL", R"("friendshipScore":60,"item":{"id":16,"itemType":"ROBE","level":2})",
     "userinfo.friendshipScore=60, newItemInfo.16.level=2", "error ERR"},
    {"SummonItem without an item",
     [](auto& s) { return s.player.shop().SummonItem(SUMMON_TYPE::FRIEND_ITEM_SCROLL, s.callback()); },
     "summonItem resource=FRIEND_ITEM_SCROLL", R"("friendshipScore":60)",
     "userinfo.friendshipScore=60, error The answer to summonItem lacks \"item\", box Erro_NetworkUnknown [] 100000, "
     "callback null left",
     "error ERR"},
    {"GetHeroSoulStoneInfos", [](auto& s) { return s.player.shop().GetHeroSoulStoneInfos(); }, "getSummonInfo",
     R"("info":[{"vnum":700010,"summon_count":4},{"vnum":700020,"summon_count":1}])",
     "heroSoulStoneInfos={700010=4 700020=1}", "error ERR CHANGES heroSoulStoneInfos={}"},
    {"GetUserSummonResourceInformation", [](auto& s) { return s.player.shop().GetUserSummonResourceInformation(); },
     "getSummonResourceInfo",
     R"("resourceInfo":{"soul_stones":[1,2,3,4,5]},"summon_event":{"summonEventStartDate":"2024-05-01",
        "summonEventEndDate":"2024-05-09","banner_text":"Text_Event"})",
     "userSummonResourceInformation.soul_stones=[1 2 3 4 5], userSummonEventInformation="
     "{summonEventStartDate=05/01/2024 00:00:00 summonEventEndDate=05/09/2024 00:00:00 "
     "summonEventBannerKey=Text_Event particularSummonEventEndDate=01/01/1970 00:00:00}",
     "error ERR"},
};

TEST(SummonRequests, SendFormsAndApplyAnswers) {
    check(summonRequests, [](GameServer& server) {
        givenBelongings(server);
        server.player.userinfo->gold = 0;
    });
}

TEST(SummonRequests, UnreadableAnswerQuitsOnlyAtTheFirstDraw) {
    for (bool first : {true, false}) {
        GameServer server;
        server.answers["summon"] = R"("newHero":5)";
        server.run(server.player.shop().SummonHero(SUMMON_TYPE::RARE_SCROLL, 0, server.callback(), first));
        std::string events = server.events();
        EXPECT_EQ(events.find("quits") != std::string::npos, first) << events;
        EXPECT_EQ(events.find("callback null null null null") != std::string::npos, !first) << events;
    }
}

} // namespace game
