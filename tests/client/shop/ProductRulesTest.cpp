#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <map>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Shop.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/ShopRequests.h"
#include "client/records/EventRecords.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/shop/ProductRules.h"
#include "client/shop/ProductText.h"
#include "engine/widgets/Localization.h"
#include "tests/client/emulation/Emulation.h"

namespace game {

struct ProductRules : testing::Test {
    Emulation device;
    UserDataManagerStandalone& player = device.player;
    CProductData product;

    ProductRules() {
        device.run(player.account().Login("", true, "", {}));
        player.userinfo->level = 20;
        product.productType = PRODUCT_TYPE::PACKAGE_1;
        product.shopType = SHOP_TYPE::PACKAGE;
        product.visibleType = true;
        product.openDate = "2024-01-01 00:00:00";
        product.closeDate = "2099-12-31";
        product.openDay = "0/1/2/3/4/5/6";
        product.priceType1 = PRICE_TYPE::cash;
        product.priceValue1 = 100;
    }
    void bought(int times, bool canBuyMore) {
        player.limitedGoodsInformation.set(product.productType, make<BuyGoodsInfo>(BuyGoodsInfo{canBuyMore, times}));
    }
};

TEST_F(ProductRules, ListAProductWhileThePlayerCanWantIt) {
    const DateTime now = UserDataManager::Now();
    const auto day = [&](int days) { return now.addDays(days).text(); };
    const std::string today = std::to_string(static_cast<int>(now.weekday()));
    const std::string tomorrow = std::to_string((static_cast<int>(now.weekday()) + 1) % 7);
    const struct {
        const char* what;
        std::function<void(CProductData&)> change;
        int purchases;
        bool isListed;
    } cases[] = {
        {"always", [](CProductData&) {}, 0, true},
        {"hidden", [](CProductData& p) { p.visibleType = false; }, 0, false},
        {"opens tomorrow", [&](CProductData& p) { p.openDate = day(1); }, 0, false},
        {"last day", [&](CProductData& p) { p.openDate = day(-3), p.closeDate = day(0); }, 0, true},
        {"over", [&](CProductData& p) { p.openDate = day(-3), p.closeDate = day(-1); }, 0, false},
        {"this weekday", [&](CProductData& p) { p.openDay = today; }, 0, true},
        {"another weekday", [&](CProductData& p) { p.openDay = tomorrow; }, 0, false},
        {"for levels up to 20", [](CProductData& p) { p.buyLimitLevel = 20; }, 0, true},
        {"for levels up to 19", [](CProductData& p) { p.buyLimitLevel = 19; }, 0, false},
        {"bought, hidden from level 20", [](CProductData& p) { p.buyExposedLimitLevel = 20; }, 1, false},
        {"not bought, hidden from level 20", [](CProductData& p) { p.buyExposedLimitLevel = 20; }, 0, true},
        {"bought, hidden from level 21", [](CProductData& p) { p.buyExposedLimitLevel = 21; }, 1, true},
    };
    for (auto& each : cases) {
        CProductData changed = product;
        each.change(changed);
        bought(each.purchases, true);
        EXPECT_EQ(isListed(changed), each.isListed) << each.what;
    }
}

TEST_F(ProductRules, TellWhyAProductIsNotSold) {
    const struct {
        const char* what;
        std::function<void(CProductData&)> change;
        bool canBuyMore;
        std::string why;
    } cases[] = {
        {"free to buy", [](CProductData&) {}, true, ""},
        {"once a day", [](CProductData& p) { p.buyLimitPeriod = 1; }, false, "Text_CantBuyPackageDaily"},
        {"once a day, today not yet", [](CProductData& p) { p.buyLimitPeriod = 1; }, true, ""},
        {"once a week", [](CProductData& p) { p.buyLimitPeriod = 7; }, false, "Text_CantBuyPackageWeekly"},
        {"once a month", [](CProductData& p) { p.buyLimitPeriod = 30; }, false, "Text_CantBuyPackageMonthly"},
        {"from level 21", [](CProductData& p) { p.buyLevel = 21; }, true,
         localized("Text_CrystalShop_BuyLevelLimit", 21)},
        {"from level 20", [](CProductData& p) { p.buyLevel = 20; }, true, ""},
        {"up to level 19", [](CProductData& p) { p.buyLimitLevel = 19; }, true,
         localized("Text_CantBuyPackageOutgrown", 19)},
        {"one of a group", [](CProductData& p) { p.buyLimitGroup = "Growth"; }, false, "Text_CantBuyPackageGrowth"},
    };
    for (auto& each : cases) {
        CProductData changed = product;
        each.change(changed);
        bought(1, each.canBuyMore);
        EXPECT_EQ(whyNotOffered(changed), each.why) << each.what;
    }
}

TEST_F(ProductRules, TellWhenAWeekOfGiftsIsSoldAgain) {
    product.productType = PRODUCT_TYPE::KV_ATTENDANCE_PACKAGE_1;
    product.buyLimitPeriod = 30;
    bought(1, false);
    const auto status = make<AttendanceProductStatusInfo>();
    player.attendanceProductsInformation.set(product.productType, status);
    const Guard runs([] { DateTime::setClock({}); });
    const struct {
        DateTime now, end;
        const char* why;
    } cases[] = {{DateTime(2026, 12, 10), DateTime(2026, 12, 12), "Text_CantBuyPackageMonthly"},
                 {DateTime(2027, 1, 2), DateTime(2027, 1, 3), "Text_CantBuyPackageGifts"},
                 {DateTime(2026, 12, 12), DateTime(2026, 12, 12), "Text_CantBuyPackageMonthly"}};
    for (auto& [now, end, why] : cases) {
        DateTime::setClock(now);
        status->bonus_expire = end;
        EXPECT_EQ(whyNotOffered(product), why) << now.text();
    }
}

TEST_F(ProductRules, TellWhyThePlayerCannotBuy) {
    player.userinfo->cash = 100;
    EXPECT_EQ(whyNotBuy(product), "");
    player.userinfo->cash = 99;
    EXPECT_EQ(whyNotBuy(product), "Text_CrystalShop_NotEnoughCrystal");

    player.userinfo->cash = 1000;
    product.square = true;
    bought(3, true);
    EXPECT_EQ(nextPrice(product)[0].amount, 800);

    product.productType = PRODUCT_TYPE::KEY_100;
    product.GiveValue = 100;
    player.userinfo->dungeonCost = 899;
    EXPECT_EQ(whyNotBuy(product), "");
    player.userinfo->dungeonCost = 900;
    EXPECT_EQ(whyNotBuy(product), "Text_Exceed_UserDGCost");
}

// If the player has no room for a product, the screen says so before the purchase, and the emulated server refuses it.
TEST_F(ProductRules, TellWhenThereIsNoRoom) {
    UserInfo& user = *player.userinfo;
    const struct {
        PRODUCT_TYPE type;
        const char* why;
    } currencies[] = {{PRODUCT_TYPE::ARENA_MAX, "Text_Exceed_UserArenaCost"},
                      {PRODUCT_TYPE::GOLDENTICKET, "Text_Exceed_UserGoldenTicket"},
                      {PRODUCT_TYPE::GOLD_70000, "Text_Exceed_UserGold"}};
    user.arenaCost = Constants::USER_ARENACOST_MAX, user.goldenticket = Constants::USER_GOLDENTICKET_MAX;
    user.gold = Constants::USER_GOLD_MAX, user.dungeonCost = Constants::USER_DUNGEONCOST_MAX;
    for (auto& [type, why] : currencies)
        EXPECT_EQ(whyNotBuy(*GameDataTable::Instance().FindProductByProductType(type).front()), why);
    while (!player.HasHeroFull()) player.CreateHero(1100, 2);
    device.run(player.shop().GetUserSummonResourceInformation());
    for (SHOP_TYPE shop : {SHOP_TYPE::ITEM, SHOP_TYPE::SOUL, SHOP_TYPE::HONOR})
        for (auto& row : GameDataTable::Instance().GetProductDatas(shop)) {
            if (row->productType == PRODUCT_TYPE::NICKNAMEEDIT || isBlocked(row->productType)) continue;
            user.cash = 100'000, user.soulcoin = user.honor = 50'000, user.friendshipScore = 900;
            const bool isTold = needsHeroPlace(row->productType) || !whyNotBuy(*row).empty();
            EXPECT_NE(device.ask(player.shop().BuyResource(row->productType, {})), isTold) << row->id;
        }
}

TEST_F(ProductRules, AskNothingAboutEntriesThatTheTablesLack) {
    EXPECT_THROW(entriesQuestion(addMember<PRODUCT_TYPE>("MISSING_ENTRIES"), "Text_GuerillaReset_01"), MissingKeyError);
}

TEST_F(ProductRules, HoldForEveryProductOfTheTables) {
    const auto wealth = [&] {
        std::map<std::string, int64_t> all;
        for (const Currency* currency : Currency::all())
            if (!currency->name.starts_with("GEM_")) all[currency->name] = owned(player, currency->type);
        all["heroes"] = static_cast<int64_t>(player.charInfo->size());
        all["mails"] = player.mailInfos ? static_cast<int64_t>(player.mailInfos->size()) : 0;
        all["daily gifts"] = static_cast<int64_t>(player.dailyBonusInformation.size());
        all["double experience"] = player.userinfo->exp_bonus_expire.ticks();
        return all;
    };
    Localization::merge(*content::read("texts/ShopProduct.csv"));
    const Guard forgets([] { Localization::clear(); });
    device.run(player.shop().GetUserSummonResourceInformation());
    for (SHOP_TYPE shop : {SHOP_TYPE::ITEM, SHOP_TYPE::SOUL, SHOP_TYPE::HONOR, SHOP_TYPE::PACKAGE, SHOP_TYPE::CRYSTAL})
        for (auto& row : GameDataTable::Instance().GetProductDatas(shop)) {
            if (row->productType == PRODUCT_TYPE::NICKNAMEEDIT || isBlocked(row->productType)) continue;
            UserInfo& user = *player.userinfo;
            user.gold = 10'000'000, user.cash = 100'000, user.soulcoin = user.honor = 50'000;
            user.friendshipScore = 900, user.dungeonCost = user.arenaCost = user.goldenticket = user.guerillaCost = 0;
            player.charInfo->clear();
            const Price price = nextPrice(*row);
            ASSERT_EQ(price.size(), 1u) << row->id << " has no price";
            const std::string paid = Currency::of(price[0].currency)->name;
            auto before = wealth();
            EXPECT_TRUE(device.ask(player.shop().BuyResource(row->productType, {}))) << row->id;
            const auto after = wealth();
            EXPECT_EQ(after.at(paid), before.at(paid) - price[0].amount) << row->id;
            EXPECT_TRUE(std::ranges::any_of(after, [&](auto& entry) { return entry.second > before.at(entry.first); }))
                << row->id << " gives nothing";
            EXPECT_EQ(after.at("mails") > before.at("mails"),
                      productText(*row, "_Content").find("mail") != std::string::npos)
                << row->id << " comes by mail, and does not say so, or the other way round";
            if (row->buyLimit == 1)
                EXPECT_FALSE(device.ask(player.shop().BuyResource(row->productType, {})))
                    << row->id << " is sold twice";
        }
}

} // namespace game
