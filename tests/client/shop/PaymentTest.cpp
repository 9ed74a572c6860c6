// What a summon costs when the server refuses it, answers nonsense, or answers late.
#include <gtest/gtest.h>

#include "client/data/GameDataTable.h"
#include "client/records/CharacterInformation.h"
#include "client/records/ShopRecords.h"
#include "client/shop/summon/Summoning.h"
#include "engine/core/World.h"
#include "tests/client/net/GameServer.h"

namespace game {

static Task<> invite(SUMMON_TYPE type, Shared<int> guests) {
    const Summoned summoned = co_await payAndSummon(type, false);
    *guests = static_cast<int>(summoned.heroes.size());
}

TEST(Payment, IsGivenBackUnlessSomebodyComes) {
    const std::string hero = R"("newHero":[{"id":3,"vnum":1100,"star_rate":3}])";
    const struct {
        const char* what;
        std::string answer;
        bool isReadable, asksTwice, isPaid;
    } cases[] = {{"accepted", hero, true, false, true},
                 {"refused", R"("r":false,"e":"ERR_MONEY")", true, false, false},
                 {"unreadable", hero, false, false, false},
                 {"accepted after another answer has told the old balance", hero + R"(,"cash":900)", true, true, true}};
    for (SUMMON_TYPE type : {SUMMON_TYPE::RARE_SCROLL, SUMMON_TYPE::CRYSTAL_SCROLL, SUMMON_TYPE::FRIEND_SCROLL})
        for (auto& each : cases) {
            SCOPED_TRACE(enumText(type) + " " + each.what);
            GameServer server;
            UserDataManager& player = server.player;
            player.userinfo->cash = player.userinfo->friendshipScore = 1000;
            player.userSummonResourceInformation = make<SummonResourceInformation>();
            player.userSummonResourceInformation->rare_scroll = 5;
            const Price& price = summonWay(type)->price;
            const int had = owned(player, price[0].currency);
            server.answers["summon"] = each.answer;
            if (!each.isReadable)
                server.changeAnswer = [](auto&, std::string& answer) { answer = R"({"r":true,"newHero":7})"; };
            const auto guests = make<int>(0);
            server.run(invite(type, guests));
            EXPECT_EQ(*guests, each.isPaid ? 1 : 0);
            if (each.asksTwice && price[0].currency == REWARD_TYPE::CASH) {
                EXPECT_EQ(player.userinfo->cash, 900); // the balance that the answer contains
                continue;
            }
            EXPECT_EQ(owned(player, price[0].currency), each.isPaid ? had - price[0].amount : had);
        }
}

// If the session is lost after the price was taken, the purchase ends without an answer, and must give the price back.
TEST(Payment, IsGivenBackWhenTheSessionIsLost) {
    GameServer server;
    UserDataManager& player = server.player;
    player.userinfo->cash = 1000;
    server.loseSessionAt("summon");
    const auto guests = make<int>(0);
    server.run(invite(SUMMON_TYPE::CRYSTAL_SCROLL, guests));
    EXPECT_EQ(*guests, 0);
    EXPECT_EQ(player.userinfo->cash, 1000);
}

} // namespace game
