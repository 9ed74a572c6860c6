// Every answer to a purchase contains the player's total of each currency. The product decides which of these totals
// are applied.
#include <gtest/gtest.h>
#include "client/model/requests/ShopRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"

#include "tests/client/net/GameServer.h"

namespace game {

TEST(Purchases, ApplyOnlyTheTotalsOfTheProduct) {
    const std::string answer =
        R"("gold":1,"cash":2,"soulcoin":3,"honor":4,"friendshipScore":5,"goldenticket":6,"dungeonCost":21,"arenaCost":22,
           "adventCost":23,"guerrillaCost":24,"soulDungeonCost":1,"level":25,"exp":26,"guildPoint":27,
           "resourceInfo":{"soul_stones":[1,2],"rare_scroll":28})";
    struct {
        PRODUCT_TYPE type;
        const char* more;
    } rows[] = {
        {PRODUCT_TYPE::RARE_SCROLL_10, "userSummonResourceInformation.rare_scroll=28"},
        {PRODUCT_TYPE::KEY_FRIEND_50, "userinfo.dungeonCost=21"},
        {PRODUCT_TYPE::ARENA_MAX, "userinfo.arenaCost=22"},
        {PRODUCT_TYPE::ADVENT_MAX, "userinfo.adventCost=23"},
        {PRODUCT_TYPE::GOLD_70000, ""},
        {PRODUCT_TYPE::SKILLMON_HONOR_1, ""},
        {PRODUCT_TYPE::GUERRILLACOST_1, "userinfo.guerillaCost=24"},
        {PRODUCT_TYPE::SOULSTONE_BLACKSKILLMON, "userSummonResourceInformation.soul_stones=[1 2]"},
        {PRODUCT_TYPE::SOULSTONE_SCROLL_5, "userSummonResourceInformation.soul_stones=[1 2]"},
        {PRODUCT_TYPE::LEVEL_40, "userinfo.level=25, userinfo.exp=26"},
        {PRODUCT_TYPE::KV_PACKAGE_CHARACTER_1, ""},
        {PRODUCT_TYPE::GUILD_SKILLMON_1, "userinfo.guildPoint=27"},
        {PRODUCT_TYPE::GUILD_RANDOM_BOX, "userinfo.guildPoint=27"},
    };
    for (auto& row : rows) {
        SCOPED_TRACE(enumText(row.type));
        GameServer server;
        auto& user = *server.player.userinfo;
        server.answers["buyResource"] = answer;
        server.run(server.player.shop().BuyResource(row.type, {}, {}));
        EXPECT_EQ(std::tie(user.gold, user.cash, user.soulcoin, user.honor, user.friendshipScore, user.goldenticket),
                  std::make_tuple(1, 2, 3, 4, 5, 6));
        UserInfo before;
        user.gold = before.gold;
        user.cash = before.cash;
        user.soulcoin = before.soulcoin;
        user.honor = before.honor;
        user.friendshipScore = before.friendshipScore;
        user.goldenticket = before.goldenticket;
        EXPECT_EQ(server.changes(), row.more);
    }
}

TEST(Purchases, TakeSoulStonesThatAnAnswerLeavesOutAsSpent) {
    GameServer server;
    server.player.userSummonResourceInformation->soul_stones = {3000, 0, 0, 0, 0};
    server.run(server.player.shop().BuyResource(PRODUCT_TYPE::SOULSTONE_SKILLMON, {}, {}));
    EXPECT_TRUE(server.player.userSummonResourceInformation->soul_stones.empty());
}

TEST(Purchases, AddHeroesAndBonuses) {
    GameServer server;
    server.player.userinfo->exp_bonus_expire = DateTime(2024, 5, 2);
    server.forgetChanges();
    const std::string money = R"("gold":123456,"friendshipScore":10,"goldenticket":10,)";
    server.answers["buyResource"] =
        money + R"("Reward":{"HERO":[{"id":7}]},"daily_bonus_info":{"product_type":"MONTHLY","last_receive_level":2})";
    server.run(server.player.shop().BuyResource(PRODUCT_TYPE::MONTHLY, {}, {}));
    EXPECT_EQ(server.changes(),
              "dailyBonusInformation.MONTHLY={product_type=54 last_receive_level=2}, charInfo.7={id=7}");
    server.answers["buyResource"] = money + R"("Reward":{"EXP2X":"2024-05-03"})";
    server.run(server.player.shop().BuyResource(PRODUCT_TYPE::EXPX2_1440, {}, {}));
    EXPECT_EQ(server.changes(), "userinfo.exp_bonus_expire=05/03/2024 00:00:00");
}

} // namespace game
