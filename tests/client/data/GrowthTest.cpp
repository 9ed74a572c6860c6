/*
 * Checks the arithmetic of hero growth: stars and levels, experience, prices and transcendence
 * steps. Real levels count on across the stars, while star levels start again at 1 with each star,
 * and the conversions go both ways. Lookups differ in how they treat bad input: some clamp it,
 * some throw, and others return 0 or an empty row. Callers depend on these differences, so the
 * tests pin them down case by case.
 */
#include "client/data/Growth.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/base/Error.h"
#include "tests/client/data/TestHeroes.h"

using namespace game;

TEST(Growth, ConvertsLevelsAndRealLevels) {
    TestHeroes store;
    store.load();
    auto& tables = GameDataTable::Instance();
    for (auto [level, star] : {std::pair(30, 1), {31, 2}, {40, 2}, {41, 3}, {99, 1}})
        EXPECT_EQ(tables.GetStar(level), star) << level;
    // One star ends at real level 30, so level 1 of two stars is 30 + 1 = 31. The way back splits
    // 35 into star 2 and level 35 - 30 = 5.
    EXPECT_EQ(tables.ConvertLevelToRealLevel(2, 1), 31);
    int star = 0, level = 0;
    tables.ConvertRealLevelToStarLevel(35, star, level);
    EXPECT_EQ(star, 2);
    EXPECT_EQ(level, 5);
    EXPECT_EQ(tables.GetStarMaxLevel(2, 0), 10);
    // With six stars and one transcendence, a hero has 31 levels: the real levels 60 to 90.
    EXPECT_EQ(tables.GetStarMaxLevel(6, 1), 31);
    EXPECT_EQ(tables.GetFusionCost(2), 200);
    EXPECT_EQ(tables.GetPromoteCost(2), 2000);
    EXPECT_THROW(tables.GetMaxLevel(9), Error);
}

TEST(Growth, StopsAtTheHighestLevelOfTheRank) {
    TestHeroes store;
    // A column holds the needs of one star rate, and its usable cells are numbered from level 1.
    // Column star_rate_3 keeps 1000 and 3000, so 3000 belongs to level 2 although it stands in the
    // fourth row.
    store.texts["hero_exp_table"] =
        "star_rate_1,star_rate_2,star_rate_3,star_rate_6\n"
        "10,100,1000,7\n"
        "20,200,,8\n"   // an empty cell adds no level
        "30,none,5,9\n" // the cells after a bad one are skipped
        "40,400,3000,10\n";
    store.load();
    auto& tables = GameDataTable::Instance();
    tables.Initialize_HeroExpTable();
    const struct {
        int star, level, exp;
    } needs[] = {{1, 1, 10}, {1, 4, 40}, {1, 9, 40}, {1, 0, 10}, {2, 3, 400}, {3, 2, 3000}, {0, 1, 10}, {9, 3, 10}};
    // Levels outside the column are clamped: level 9 of one star gives the last value, 40, and
    // level 0 the first, 10. Star 4 lies within the range of stars but has no column, so it
    // throws.
    for (auto& need : needs)
        EXPECT_EQ(tables.GetMaxExp(need.star, need.level), need.exp) << need.star << " " << need.level;
    EXPECT_THROW(tables.GetMaxExp(4, 1), Error);

    // Experience is spent level by level. From level 1 with 35, 10 pays for level 2 and 20 for
    // level 3; the 5 left over do not cover the next 30. At the highest level the rest is dropped
    // and reported as 0.
    const struct {
        int star, level, exp, reached, remaining;
    } cases[] = {
        {1, 1, 9, 1, 9},    {1, 1, 35, 3, 5}, {2, 1, 300, 3, 0}, {2, 1, 1000000, 10, 0}, // two stars: up to level 10
        {2, 12, 50, 12, 0},     // already above the highest level
    };
    for (auto& given : cases) {
        // Starts at -1, which no case expects, so a call that leaves `remaining` unset is noticed.
        int remaining = -1;
        EXPECT_EQ(tables.GetNextLevel(given.star, given.level, given.exp, remaining), given.reached)
            << given.star << " " << given.exp;
        EXPECT_EQ(remaining, given.remaining);
    }
}

TEST(Growth, HasPrices) {
    TestTables store{{"hero_fusion_exp_table",
                      "level,star_0,star_1,star_6,super_chick\n1,5,10,60,700\n2,6,20,70,800\n2,7,7,7,7\n"},
                     {"hero_sellprice", "star,base,awake_1,awake_2\n3,300,350,400\n"}};
    auto& tables = GameDataTable::Instance();
    tables.Initialize_HeroFusionExpTable();
    tables.Initialize_HeroSellPrice();
    // The second row for level 2 is ignored: 20 comes from the first. Star 7 reads the super_chick
    // column.
    EXPECT_EQ(tables.GetFusionExp(1, 2), 20);
    EXPECT_EQ(tables.GetFusionExp(7, 1), 700);
    EXPECT_THROW(tables.GetFusionExp(1, 3), Error);
    EXPECT_THROW(tables.GetFusionExp(8, 1), Error);
    EXPECT_EQ(tables.GetSellPrice(3, 2), 400);
    EXPECT_EQ(tables.GetSellPrice(3, 5), 0);
    EXPECT_EQ(tables.GetSellPrice(4, 0), 0);
}

// Heroes whose numbers differ in the last digit share their steps, so 1230, 1231 and 1239 all find
// the rows of 1233. The second row for step 2 is dropped, which leaves ATK at 20 and four rows in
// total. A step that does not exist gives a row with vnum 0 instead of null.
TEST(Growth, FindsTranscendenceByFamily) {
    TestTables store{
        {"HeroTranscendenceData", "Vnum,Transcendence,ATK\n1233,1,10\n1233,2,20\n1243,1,99\n1233,2,50\n1233,3,30\n"}};
    auto& tables = GameDataTable::Instance();
    tables.Initialize_HeroTranscendenceDataTable();
    EXPECT_EQ(tables.GetHeroTranscendenceAllDatas().size(), 4);
    EXPECT_EQ(tables.GetHeroTranscendence(1230).size(), 3);
    auto steps = tables.GetHeroTranscendenceDatas(1239, 2);
    ASSERT_EQ(steps.size(), 2);
    EXPECT_EQ(steps[1]->ATK, 20);
    EXPECT_EQ(tables.GetHeroTranscendenceData(1231, 3)->ATK, 30);
    EXPECT_EQ(tables.GetHeroTranscendenceData(1231, 4)->vnum, 0);
}
