/*
 * Checks prices, summon contents, slot expansions and the periods in which costumes are sold.
 * Apart from the price test, which needs no table, each test loads its text into the shared
 * GameDataTable and then queries it. The costume test also fixes the static clock, because what is
 * on sale depends on the current time.
 */
#include "client/data/Shop.h"

#include <gtest/gtest.h>

#include "engine/base/DateTime.h"
#include "tests/client/data/TestTables.h"

using namespace game;

static GameDataTable& tables() { return GameDataTable::Instance(); }

TEST(Shop, DoublesPricesUpToALimit) {
    CProductData product;
    product.priceValue1 = 50;
    EXPECT_EQ(product.GetBuyPrice1(2), 50);
    product.square = true;
    // The price doubles with each purchase: 50 becomes 200 after two and 400 after three. After 31
    // it would no longer fit into an int, and after 2000 not even into a double, so it stops at
    // INT32_MAX.
    for (auto [bought, price] : {std::pair{0, 50}, {2, 200}, {3, 400}, {31, INT32_MAX}, {2000, INT32_MAX}})
        EXPECT_EQ(product.GetBuyPrice1(bought), price);
}

TEST(Shop, ParsesSummonContents) {
    // The lists are quoted because they contain commas. An empty part between two commas is
    // skipped. Three rows give two lines, and the second of these has no values.
    TestTables texts{{"gachaProto",
                      "type,reward_type,reward_value\n"
                      "SOULHERO,HERO,\"101,102,,103\"\nSOULHERO,HERO,\"101,abc\"\nSOULHERO,HERO,\n"}};
    tables().Initialize_ShopGachaDataTable();
    auto lines = tables().GetShopGachaDatas(PRODUCT_TYPE::SOULHERO);
    ASSERT_EQ(lines.size(), 2u);
    EXPECT_EQ(lines[0]->RewardValues, (std::vector<int>{101, 102, 103}));
    EXPECT_TRUE(lines[1]->RewardValues.empty());
    EXPECT_TRUE(tables().GetShopGachaDatas(PRODUCT_TYPE::SUMMON_4STAR).empty());
}

TEST(Shop, UsesTheLastPriceOfAnExpansion) {
    // Expansion 2 has two rows, and the later price of 30 replaces 20.
    TestTables texts{{"SlotsData", "id,Slot_type,OpenCounter,SellPrice\n1,HERO,1,10\n2,HERO,2,20\n3,HERO,2,30\n"}};
    tables().Initialize_SlotsDataTable();
    EXPECT_EQ(tables().GetSlotDatas(SLOT_TYPE::HERO, 2)->SellPrice, 30);
    EXPECT_EQ(tables().GetSlotDatas(SLOT_TYPE::HERO, 3), nullptr);
}

TEST(Shop, SellsCostumesBetweenTheirDates) {
    // Offer 2 has the same hero and dates as offer 1 but does not appear in the general list. It
    // is found by its type or its hero. Offer 4 is not visible and offer 5 has no readable opening
    // date.
    TestTables texts{{"ShopCostumeData",
                      "id,Heroid,IconName,OpenDate,CloseDate,VisibleType\n"
                      "1,1200,Winter,2026-01-10,2026-01-20,True\n"
                      "2,1200,Summer,2026-01-10,2026-01-20,True\n"
                      "3,1300,Winter,2026-01-10 12:00,2026-01-20,True\n"
                      "4,1400,Winter,2026-01-10,2026-01-20,False\n"
                      "5,1500,Winter,soon,2026-01-20,True\n"}};
    tables().Initialize_ShopCostumeDataTable();
    auto onSale = [](DateTime now) {
        DateTime::setClock(now);
        std::vector<int> ids;
        for (auto& offer : tables().GetShopCostumeDatas()) ids.push_back(offer->id);
        return ids;
    };
    EXPECT_EQ(onSale({2026, 1, 9, 23}), std::vector<int>{});
    // The results fit a comparison of the day without its time. The start of 10 January is before
    // 12:00, so offer 3 has to wait for the next day, while 20 January still counts at 23:00.
    EXPECT_EQ(onSale({2026, 1, 10, 18}), std::vector<int>{1});
    EXPECT_EQ(onSale({2026, 1, 11}), (std::vector<int>{1, 3}));
    EXPECT_EQ(onSale({2026, 1, 20, 23}), (std::vector<int>{1, 3}));
    EXPECT_EQ(onSale({2026, 1, 21}), std::vector<int>{});
    DateTime::setClock(DateTime(2026, 1, 11));
    EXPECT_EQ(tables().GetShopCostumeDatas_Type("Summer")[0]->id, 2);
    EXPECT_EQ(tables().GetHeroVnumCostum(1200).size(), 2u);
    // The clock is static and outlives this test, so the fixed day is taken back.
    DateTime::setClock({});
    EXPECT_EQ(tables().GetShopCostumeIconName(9), std::nullopt);
    EXPECT_EQ(tables().GetShopCostumeData(9)->id, 0);
}
