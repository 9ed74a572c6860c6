// The shop and summons without a server.
#include <gtest/gtest.h>

#include <algorithm>
#include <numeric>

#include "client/data/Heroes.h"
#include "client/data/Levels.h"
#include "client/data/Shop.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/ShopRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RewardInfo.h"
#include "client/records/ShopRecords.h"
#include "client/records/SocialRecords.h"
#include "tests/client/emulation/Emulation.h"

using namespace game;

namespace {

struct EmulatedShop : testing::Test {
    Emulation device;
    UserDataManagerStandalone& player = device.player;
    UserInfo& user() { return *player.userinfo; }

    EmulatedShop() { device.run(player.account().Login("", true, "", {})); }
    ~EmulatedShop() override { DateTime::setClock({}); }
};

} // namespace

TEST_F(EmulatedShop, ProductsChangeWhatThePlayerHas) {
    user().cash = user().gold = user().honor = user().friendshipScore = 1000000;
    struct {
        PRODUCT_TYPE type;
        int UserInfo::* goods;
        int gained;
        int UserInfo::* price;
    } const products[] = {
        {PRODUCT_TYPE::KEY_100, &UserInfo::dungeonCost, 100, &UserInfo::cash},
        {PRODUCT_TYPE::KEY_FRIEND_50, &UserInfo::dungeonCost, 50, &UserInfo::friendshipScore},
        {PRODUCT_TYPE::CASH_1, &UserInfo::cash, 100, &UserInfo::gold}, // doubled at the first purchase
        {PRODUCT_TYPE::CASH_1, &UserInfo::cash, 50, &UserInfo::gold},
    };
    const auto priceOf = [](PRODUCT_TYPE type) {
        return GameDataTable::Instance().FindProductByProductType(type).at(0)->priceValue1;
    };
    for (auto& product : products) {
        const int had = user().*product.goods, owned = user().*product.price;
        EXPECT_TRUE(device.ask(player.shop().BuyResource(product.type, {}, "")));
        EXPECT_EQ(user().*product.goods, had + product.gained) << enumText(product.type);
        EXPECT_EQ(user().*product.price, owned - priceOf(product.type)) << enumText(product.type);
    }
    EXPECT_FALSE(device.ask(player.shop().BuyResource(PRODUCT_TYPE::KEY_FRIEND_50, {}, ""))); // sold once a day
    const size_t heroes = player.charInfo->size();
    user().honor = priceOf(PRODUCT_TYPE::DARK_GHOSTNASSER);
    EXPECT_TRUE(device.ask(player.shop().BuyResource(PRODUCT_TYPE::DARK_GHOSTNASSER, {}, "")));
    EXPECT_FALSE(
        device.ask(player.shop().BuyResource(PRODUCT_TYPE::DARK_GHOSTNASSER, {}, ""))); // no honour is left to pay with
    EXPECT_EQ(player.charInfo->size(), heroes + 1);
}

// Each purchase of a package allows one purchase of the next package, even in a later month.
TEST_F(EmulatedShop, PackagesFollowEachOther) {
    using enum PRODUCT_TYPE;
    DateTime::setClock(DateTime(2026, 12, 29, 12));
    user().cash = user().gold = 10'000'000;
    const auto buy = [&](PRODUCT_TYPE package) {
        device.run(player.shop().GetLimitedGoodsInfo());
        return device.ask(player.shop().BuyResource(package, {}, ""));
    };
    EXPECT_FALSE(buy(PACKAGE_SEQUENTIAL2));
    const size_t mails = player.mailInfos->size();
    EXPECT_TRUE(buy(PACKAGE_SEQUENTIAL1));
    EXPECT_TRUE(buy(PACKAGE_SEQUENTIAL2));
    EXPECT_EQ(player.mailInfos->size(), mails + 2);
    for (PRODUCT_TYPE bought : {PACKAGE_SEQUENTIAL1, PACKAGE_SEQUENTIAL2}) EXPECT_FALSE(buy(bought));

    DateTime::setClock(DateTime(2027, 1, 4, 12));
    EXPECT_FALSE(buy(PACKAGE_SEQUENTIAL2));
    EXPECT_TRUE(buy(PACKAGE_SEQUENTIAL1));
    EXPECT_TRUE(buy(PACKAGE_SEQUENTIAL2));
    // The second package was bought in December and in January, so the third package is sold twice.
    for (const bool isOpen : {true, true, false}) EXPECT_EQ(buy(PACKAGE_SEQUENTIAL3), isOpen);
}

// On Monday, the player may buy limited goods again, even without reopening the shop.
TEST_F(EmulatedShop, LimitsEndAtMidnight) {
    user().soulcoin = 100'000;
    for (const DateTime time : {DateTime(2027, 1, 3, 23, 59), DateTime(2027, 1, 4, 0, 1)}) {
        DateTime::setClock(time);
        for (const bool isSold : {true, true, false}) // this product is sold twice a week
            EXPECT_EQ(device.ask(player.shop().BuyResource(PRODUCT_TYPE::MAXMON_3, {}, "")), isSold) << time.text();
    }
}

TEST_F(EmulatedShop, SellsEverythingToANewAccount) {
    for (const PRODUCT_TYPE once : {PRODUCT_TYPE::PACKAGE_STARTER, PRODUCT_TYPE::MONTHLY}) {
        EXPECT_TRUE(device.ask(player.shop().BuyResource(once, {}, "")));
        EXPECT_FALSE(device.ask(player.shop().BuyResource(once, {}, "")));
        EXPECT_TRUE(device.run(player.account().Unregister()));
        device.run(player.account().Login("", true, "", {}));
        EXPECT_TRUE(device.ask(player.shop().BuyResource(once, {}, "")));
    }
}

// A player who comes only now and then gets as much as one who comes every day.
TEST_F(EmulatedShop, AMonthlyPackageBringsAllThatItPromises) {
    const struct {
        PRODUCT_TYPE package;
        REWARD_TYPE kind;
        int promised;
        std::vector<int> visits; // days after the purchase
    } cases[] = {{PRODUCT_TYPE::MONTHLY, REWARD_TYPE::CASH, 750, {0, 11, 12, 12, 29, 40}},
                 {PRODUCT_TYPE::MONTHLY_2, REWARD_TYPE::CASH, 1650, {11, 40}},
                 {PRODUCT_TYPE::MONTHLYKEY, REWARD_TYPE::KEY, 900, {0, 3, 14, 16}}};
    for (auto& [package, kind, promised, visits] : cases) {
        SCOPED_TRACE(enumText(package));
        const DateTime begin(2026, 12, 20, 12);
        DateTime::setClock(begin);
        user().cash = 10'000;
        ASSERT_TRUE(device.ask(player.shop().BuyResource(package, {}, "")));
        player.mailInfos->clear();
        int received = 0;
        for (const int day : visits) {
            DateTime::setClock(begin.addDays(day));
            device.run(player.shop().GetLimitedGoodsInfo());
            user().dungeonCost = 0;
            received += std::get<1>(device.ask(player.shop().GetDailyBonusInfo(package)));
        }
        for (auto& [id, mail] : *player.mailInfos)
            for (auto& reward : *mail->rewards)
                if (reward->reward == kind) received += toInt(reward->value0);
        EXPECT_EQ(received, promised);
    }
}

// Some packages are paid for once and arrive bit by bit: when the player reaches a level, or day by day.
TEST_F(EmulatedShop, PackagesKeepTheirPromises) {
    DateTime::setClock(DateTime(2024, 5, 1, 12));
    const auto mailed = [&](REWARD_TYPE currency) {
        int amount = 0;
        for (auto& [id, mail] : *player.mailInfos)
            for (auto& reward : *mail->rewards)
                if (reward->reward == currency) amount += toIntOr(reward->value0, 0);
        player.mailInfos->clear();
        return amount;
    };
    user().level = 9;
    user().exp = 0;
    player.mailInfos->clear();
    EXPECT_TRUE(device.ask(player.shop().BuyResource(PRODUCT_TYPE::PACKAGE_GROWTH, {}, "")));
    EXPECT_EQ(mailed(REWARD_TYPE::CASH), 100);
    for (const int crystals : {200, 0}) { // for level 10, and nothing for level 11
        user().exp = GameDataTable::Instance().GetUserExpData(user().level)->NeedExp;
        device.run(
            player.world().DungeonEnter(WORLD_TYPE::DUNGEON, 1, 1, make<Party>(), DUNGEON_DIFFICULTY::EASY, false));
        device.run(player.world().DungeonLeave(DungeonLeaveReason::CLEAR, nullptr));
        EXPECT_EQ(mailed(REWARD_TYPE::CASH), crystals) << user().level;
    }

    EXPECT_TRUE(device.ask(player.shop().BuyResource(PRODUCT_TYPE::KV_ATTENDANCE_PACKAGE_2, {}, "")));
    EXPECT_EQ(mailed(REWARD_TYPE::GOLD), 10000);
    int gold = 0;
    for (int day = 1; day <= 9; day++) {
        DateTime::setClock(DateTime(2024, 5, day, 20));
        for (int times = 0; times < 2; times++) device.run(player.shop().GetLimitedGoodsInfo());
        gold += mailed(REWARD_TYPE::GOLD);
    }
    EXPECT_EQ(gold, 40000); // the other two gifts are crystals, not gold
}

// The package is sold once a month, but not while the last purchase still brings gifts.
TEST_F(EmulatedShop, APackageOfDailyGiftsRunsOverTheEndOfTheMonth) {
    constexpr PRODUCT_TYPE weekOfGifts = PRODUCT_TYPE::KV_ATTENDANCE_PACKAGE_1;
    user().cash = 100000;
    std::string sales;
    const struct {
        DateTime day;
        bool isSold;
    } cases[] = {{DateTime(2026, 5, 30, 12), true},
                 {DateTime(2026, 5, 31, 12), false},
                 {DateTime(2026, 6, 2, 12), false}, // the gifts of the first purchase end on June 6
                 {DateTime(2026, 6, 7, 12), true}};
    for (auto& [day, isSold] : cases) {
        DateTime::setClock(day);
        device.run(player.shop().GetLimitedGoodsInfo());
        sales += player.attendancePackageInformation.at(weekOfGifts)->closedate.text() + ", ";
        const int cash = user().cash;
        EXPECT_EQ(device.ask(player.shop().BuyResource(weekOfGifts, {}, "")), isSold) << day.text();
        EXPECT_EQ(user().cash < cash, isSold) << day.text();
    }
    EXPECT_EQ(sales, "05/31/2026 23:59:59, 05/31/2026 23:59:59, 06/30/2026 23:59:59, 06/30/2026 23:59:59, ");
}

// The package was bought while the clock showed a date far ahead. Its gifts must still come each day.
TEST_F(EmulatedShop, DailyGiftsGoOnWhenTheClockIsSetRight) {
    user().cash = 100000;
    DateTime::setClock(DateTime(2027, 5, 1, 12));
    ASSERT_TRUE(device.ask(player.shop().BuyResource(PRODUCT_TYPE::KV_ATTENDANCE_PACKAGE_1, {}, "")));
    player.mailInfos->clear();
    for (int day = 1; day <= 8; day++) {
        DateTime::setClock(DateTime(2026, 5, day, 12));
        for (int times = 0; times < 2; times++) device.run(player.shop().GetLimitedGoodsInfo());
        EXPECT_EQ(player.mailInfos->size(), std::min(day, 6));
    }
    EXPECT_TRUE(device.ask(player.shop().BuyResource(PRODUCT_TYPE::KV_ATTENDANCE_PACKAGE_1, {}, "")));
}

// Each new level brings three crystals at once, and some bring a gift by mail.
TEST_F(EmulatedShop, NewLevelsBringTheGiftsOfTheList) {
    const std::pair<int, const char*> gifts[] = {{30, "RARE_SCROLL 1"}, {31, ""}, {41, "CASH 100"}, {57, "CASH 300"}};
    for (auto& [level, gift] : gifts) {
        user().level = level - 1;
        user().exp = 0;
        player.mailInfos->clear();
        const int cash = user().cash;
        player.GainUserExp(GameDataTable::Instance().GetUserExpData(level - 1)->NeedExp);
        EXPECT_EQ(user().cash, cash + 3);
        std::string mailed;
        for (auto& [id, mail] : *player.mailInfos)
            for (auto& reward : *mail->rewards) mailed += enumText(reward->reward) + " " + reward->value0;
        EXPECT_EQ(mailed, gift) << level;
    }
}

TEST_F(EmulatedShop, DoubleExperienceAddsUp) {
    DateTime::setClock(DateTime(2024, 5, 1, 12));
    user().exp_bonus_expire = DateTime(2024, 5, 1, 14);
    device.run(player.shop().BuyResource(PRODUCT_TYPE::EXPX2_1440, {}, ""));
    EXPECT_EQ(user().exp_bonus_expire, DateTime(2024, 5, 2, 14));
    user().exp_bonus_expire = DateTime(2024, 4, 1);
    device.run(player.shop().BuyResource(PRODUCT_TYPE::EXPX2_1440, {}, ""));
    EXPECT_EQ(user().exp_bonus_expire, DateTime(2024, 5, 2, 12));
}

TEST_F(EmulatedShop, CostumesAreBoughtOnce) {
    const auto offer = GameDataTable::Instance().GetShopCostumeDatas().front();
    player.costumeInfos->clear();
    const int cash = user().cash;
    for (bool isSold : {true, false})
        EXPECT_EQ(device.ask(player.shop().BuyResource(PRODUCT_TYPE::COSTUME, {}, std::to_string(offer->id))), isSold);
    EXPECT_FALSE(device.ask(player.shop().BuyResource(PRODUCT_TYPE::COSTUME, {}, "0")));
    ASSERT_EQ(player.costumeInfos->size(), 1);
    EXPECT_EQ(player.costumeInfos->back()->cnum, offer->id);
    EXPECT_EQ(user().cash, cash - offer->moneyBuy_Cash);
}

TEST_F(EmulatedShop, SlotsNeedTheirPriceAndHaveALimit) {
    const auto row = GameDataTable::Instance().GetSlotDatas(SLOT_TYPE::RUNE, 1);
    ASSERT_TRUE(row);
    int& money = row->sellType == SlotsData::SELL_TYPE::GOLD ? user().gold : user().cash;
    money = row->SellPrice - 1;
    EXPECT_FALSE(device.ask(player.shop().BuySlots(SLOT_TYPE::RUNE)));
    money++;
    EXPECT_TRUE(device.ask(player.shop().BuySlots(SLOT_TYPE::RUNE)));
    EXPECT_EQ(money, 0);
    EXPECT_EQ(user().runeSlotBuyCount, 1);

    user().cash = user().gold = 10000000;
    user().runeSlotBuyCount = 5; // 200 slots, the maximum
    EXPECT_FALSE(device.ask(player.shop().BuySlots(SLOT_TYPE::RUNE)));
    EXPECT_FALSE(device.ask(player.shop().BuySlots(SLOT_TYPE::NONE)));
}

TEST_F(EmulatedShop, TheStoreSellsUnlocksAndRefreshes) {
    auto goods = [&] { return std::get<1>(device.ask(player.shop().GetShopPackageList())); };
    ASSERT_EQ(goods()->size(), 12);
    EXPECT_NE(goods()->at(2)->status, PACKAGE_STATUS_TYPE::LOCKED);
    EXPECT_EQ(goods()->at(3)->status, PACKAGE_STATUS_TYPE::LOCKED);
    for (int index : {-1, 0, 3, 12}) device.run(player.shop().BuyShopItem(index));
    EXPECT_EQ(goods()->at(0)->status, PACKAGE_STATUS_TYPE::SOLDOUT);
    EXPECT_EQ(goods()->at(3)->status, PACKAGE_STATUS_TYPE::LOCKED);
    EXPECT_EQ(device.ask(player.shop().ShopUnlockSlot())->package_index, 3);
    EXPECT_EQ(goods()->at(3)->status, PACKAGE_STATUS_TYPE::DISPLAY);

    const auto fresh = std::get<1>(device.ask(player.shop().RefreshShopItems()));
    ASSERT_EQ(fresh->size(), 12);
    EXPECT_EQ(fresh->at(0)->status, PACKAGE_STATUS_TYPE::DISPLAY);
    EXPECT_EQ(fresh->at(4)->status, PACKAGE_STATUS_TYPE::LOCKED);
    for (int visit = 0; visit < 20; visit++) {
        const auto next = std::get<1>(device.ask(player.shop().RefreshShopItems()));
        for (auto& each : *next) EXPECT_FALSE(each->package->info && each->package->info->bNewItem);
    }
    user().cash = 0;
    EXPECT_FALSE(std::get<1>(device.ask(player.shop().RefreshShopItems())));
}

TEST_F(EmulatedShop, MileageIsPaidByGrade) {
    EXPECT_TRUE(device.ask(player.shop().MileageGoodGet()));
    EXPECT_EQ(user().MileagePoint, 0);
    EXPECT_FALSE(device.ask(player.shop().MileageGoodGet()));
}

TEST_F(EmulatedShop, SummonsBringHeroesAndItems) {
    auto summon = [&](SUMMON_TYPE type) { return device.ask(player.shop().SummonHero(type, 0, {}, false)); };
    struct {
        SUMMON_TYPE type;
        size_t heroes, items;
        int fewestStars, mostStars;
    } static constexpr kinds[] = {{SUMMON_TYPE::NORMAL_SCROLL, 1, 0, 1, 3},
                                  {SUMMON_TYPE::NORMAL_SCROLL_10, 10, 0, 1, 3},
                                  {SUMMON_TYPE::RARE_SCROLL, 1, 0, 3, 5},
                                  {SUMMON_TYPE::CRYSTAL_SCROLL_10, 11, 0, 3, 5},
                                  {SUMMON_TYPE::JOB_SCROLL_TANKER, 1, 0, 4, 4},
                                  {SUMMON_TYPE::FRIEND_ITEM_SCROLL, 0, 1, 0, 0},
                                  {SUMMON_TYPE::SOULSTONE_SCROLL_2, 1, 0, 1, 6}};
    player.userSummonResourceInformation->soul_stones.assign(5, 500);
    for (auto& kind : kinds) {
        auto [heroes, items, none, nothing] = summon(kind.type);
        ASSERT_TRUE(heroes && items) << enumText(kind.type);
        EXPECT_EQ(heroes->size(), kind.heroes) << enumText(kind.type);
        EXPECT_EQ(items->size(), kind.items) << enumText(kind.type);
        for (auto& hero : *heroes) {
            EXPECT_TRUE(player.charInfo->contains(hero->id));
            EXPECT_TRUE(hero->star_rate >= kind.fewestStars && hero->star_rate <= kind.mostStars);
        }
        for (auto& item : *items) EXPECT_TRUE(player.newItemInfo->contains(item->id));
    }
    EXPECT_TRUE(player.newItemInfo->contains(device.ask(player.shop().SummonItem(SUMMON_TYPE::NORMAL_SCROLL))->id));
}

TEST_F(EmulatedShop, EachCopyOfAHeroCostsMoreSoulStones) {
    player.heroSoulStoneInfos = {{80100, 2}};
    const int shownPrice = player.GetNeedSoulStoneCount(80100);
    const int owned = std::accumulate(player.userSummonResourceInformation->soul_stones.begin(),
                                      player.userSummonResourceInformation->soul_stones.end(), 0);
    device.run(player.shop().SummonHero(SUMMON_TYPE::SOUL_STONE, 80100, {}, false));
    EXPECT_EQ(std::accumulate(player.userSummonResourceInformation->soul_stones.begin(),
                              player.userSummonResourceInformation->soul_stones.end(), 0),
              owned - shownPrice);
    EXPECT_EQ(player.heroSoulStoneInfos->at(80100), 3);
    EXPECT_FALSE(std::get<0>(device.ask(player.shop().SummonHero(SUMMON_TYPE::SOUL_STONE, 1, {}, false))));
}
