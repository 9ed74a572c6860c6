#include "client/model/Money.h"

#include <gtest/gtest.h>

#include "client/data/GameDataTable.h"
#include "client/records/GemInformation.h"
#include "client/records/RewardInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "tests/client/data/TestTables.h"
#include "tests/client/model/TestUserData.h"

namespace game {

using enum REWARD_TYPE;

static const Currency shards({.name = "TEST_SHARD", .most = 500});
static const Currency ticket({.name = "TEST_TICKET",
                              .refill = {.seconds = 60, .upTo = [](const UserInfo& user) { return 2 * user.level; }}});

struct Money : testing::Test {
    TestUserData& player = TestUserData::make();

    Money() {
        player.userinfo->gold = 1000;
        player.userinfo->cash = 50;
        player.userSummonResourceInformation = make<SummonResourceInformation>();
        player.userSummonResourceInformation->soul_stones = {9, 9, 9, 9, 4};
    }
};

TEST_F(Money, TakesAllOfAPriceOrNothing) {
    EXPECT_FALSE(pay(player, {{GOLD, 1000}, {CASH, 51}}));
    EXPECT_EQ(player.userinfo->gold, 1000);
    EXPECT_EQ(whyNotPay(player, {{GOLD, 1000}, {CASH, 51}}), "Text_NotEnoughCash");
    EXPECT_FALSE(canPay(player, {{GOLD, 600}, {GOLD, 600}}));
    EXPECT_TRUE(pay(player, {{GOLD, 1000}, {CASH, 50}}));
    EXPECT_EQ(player.userinfo->gold + player.userinfo->cash, 0);
    EXPECT_FALSE(canPay(player, {{GEM_RED, 1, 3}})) << "no gems are known yet";
}

TEST_F(Money, ReadsPricesOfAllTables) {
    EXPECT_EQ(whyNotPay(player, priceOf(PRICE_TYPE::friendshipScore, 11)), "Text_CrystalShop_NotEnoughFriendship");
    EXPECT_EQ(whyNotPay(player, priceOf(PACKAGE_PRICE_TYPE::CASH, 51)), "Text_NotEnoughCash");
    EXPECT_EQ(whyNotPay(player, priceOf(PRICE_TYPE::all_soulstone, 5)), "Text_SoulStoneShop_NotEnoughDarkSoulStone");
    EXPECT_TRUE(canPay(player, priceOf(PRICE_TYPE::all_soulstone, 4)));
    EXPECT_TRUE(canPay(player, priceOf(PRICE_TYPE::NONE, 1000000)));
    EXPECT_THROW(priceOf("pebbles", 1), MissingKeyError);
}

TEST_F(Money, AFeatureAddsACurrencyOfItsOwn) {
    RewardInformation reward;
    addTo(reward, toEnum<REWARD_TYPE>("TEST_SHARD"), 400);
    giveReward(player, reward);
    giveReward(player, reward);
    EXPECT_EQ(owned(player, shards.type), 500) << "rewards stop at the limit";
    EXPECT_FALSE(whyNotCarry(player, shards.type, 1).empty());
    EXPECT_TRUE(pay(player, priceOf(toEnum<PRICE_TYPE>("TEST_SHARD"), 500)));
    EXPECT_FALSE(whyNotPay(player, {{shards.type, 1}}).empty());
}

TEST_F(Money, AFeatureAddsATicketThatRefills) {
    TestTables tables{{"userExpDataProto", "Level,NeedExp,MaxKeyValue\n1,100,12\n"}};
    GameDataTable::Instance().Initialize_UserExpData();
    const Purse purse = purseOf(player, ticket.name);
    purse.since() = UserDataManager::Now().addSeconds(-59);
    player.SimultedUpdateCosts();
    EXPECT_EQ(owned(player, ticket.type), 0);
    for (int i = 0; i < 3; i++) {
        purse.since() = UserDataManager::Now().addSeconds(-60);
        player.SimultedUpdateCosts();
    }
    EXPECT_EQ(owned(player, ticket.type), 2);
    EXPECT_THROW(purseOf(player, shards.name), MissingKeyError);
}

TEST_F(Money, RewardsStopAtTheLimitButTakeNothingAway) {
    give(player, GOLD, 2'000'000'000);
    EXPECT_EQ(player.userinfo->gold, 99'999'999);
    EXPECT_EQ(whyNotCarry(player, GOLD, 1), "Text_Exceed_UserGold");
    player.userinfo->dungeonCost = 1200; // above the game's own limit, but the server may allow it
    give(player, KEY, 5);
    EXPECT_EQ(player.userinfo->dungeonCost, 1200);
}

static Task<bool> answerAfterAFrame(Ref<UserDataManager> player, bool accepted, int newGold) {
    co_await nextFrame();
    if (newGold >= 0) player->userinfo->gold = newGold;
    co_return accepted;
}

TEST_F(Money, IsGivenBackOnlyIfNoAnswerHasSetIt) {
    const struct {
        bool accepted;
        int newGold; // the player's gold in the server's answer; -1: not in the answer
        int after;
    } cases[] = {{true, -1, 300}, {false, -1, 1000}, {false, 1000, 1000}, {true, 250, 250}};
    for (auto& [accepted, newGold, after] : cases) {
        player.userinfo->gold = 1000;
        auto buying = payAndAsk(player, {{GOLD, 700}}, answerAfterAFrame(player, accepted, newGold));
        EXPECT_EQ(player.userinfo->gold, 300) << "the price is taken at once";
        World::run(1);
        EXPECT_FALSE(buying.isRunning());
        EXPECT_EQ(player.userinfo->gold, after);
    }
    payAndAsk(player, {{GOLD, 1001}}, answerAfterAFrame(player, true, 0));
    World::run(1);
    EXPECT_EQ(player.userinfo->gold, 250) << "nothing is asked without the money";
}

} // namespace game
