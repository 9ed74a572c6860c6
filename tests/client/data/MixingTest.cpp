/*
 * Turns small tables written as text into hero recipes, matches single heroes against the
 * materials that recipes ask for, and filters the heroes that a player can select. In each test a
 * store object supplies the text, an Initialize method or the store's own load fills the shared
 * GameDataTable, and the queries come last. The table instance is the same for all three tests, so
 * a result depends on which data was loaded before it.
 */
#include "client/data/Mixing.h"

#include <gtest/gtest.h>

#include "client/records/CharacterInformation.h"
#include "engine/base/Log.h"
#include "tests/client/data/TestHeroes.h"

using namespace game;

TEST(Mixing, FindsRecipes) {
    // Three of the five rows become recipes. The fourth is rejected because "some" is no number,
    // and the last repeats the id 3, so the earlier row with hero 1600 stays. Type names are read
    // in either case: "id", "ID" and "all_1" all work.
    TestTables store{{"heroMixData",
                      "id,MixHeroVnum,MixHeroStar,MixHeroLevel,MaterialHeroOverlap,MaterialHero01ID,MaterialHero01Type,"
                      "MaterialHero02ID,"
                      "MaterialHero02Type,MaterialHero03ID,MaterialHero04ID,MaterialHero04Type\n"
                      "1,1500,4,1,1,1231,id,ALL,all_1,,1241,ID\n" // materials after an empty one are ignored
                      "2,GATCHA,,1,0,1231,ID,,,,,\n"
                      "3,1600,5,1,0,1233,ID,1239,ID,,,\n"
                      "4,1700,5,1,0,1231,ID,some,ID,,,\n"
                      "3,1800,5,1,0,12,KIND,,,,,\n"}};
    auto& tables = GameDataTable::Instance();
    LogCapture log;
    tables.Initialize_MixHeroDataTable();
    // The repeated id adds no error of its own. The row in the message counts from 0 after the
    // headings, so recipe 4 is row 3.
    EXPECT_EQ(log.count(LogKind::Error), 1);
    EXPECT_TRUE(log.contains("\"some\" is not a number (row:3)"));

    EXPECT_EQ(tables.GetHeroMixDatas().size(), 3);
    auto recipe = tables.GetHeroMixData("1500", 4, 1);
    EXPECT_EQ(recipe->id, 1);
    EXPECT_TRUE(recipe->canOverlapMaterial);
    ASSERT_EQ(recipe->materialList.size(), 2);
    EXPECT_EQ(recipe->materialList[1].type, CHeroMixMaterial::HeroType::ALL_1);
    // The ID column says ALL here, so the number 1 cannot come from that text.
    EXPECT_EQ(recipe->materialList[1].Vnum(), 1);
    EXPECT_EQ(tables.GetHeroMixMaterialDatas("1500", 5, 1).size(), 0);
    EXPECT_EQ(tables.GetHeroMixData(3)->HeroVnum(), 1600);
    // An unknown id gives an empty record with id 0 instead of null, so callers can read it
    // without a check.
    EXPECT_EQ(tables.GetHeroMixData(99)->id, 0);
    EXPECT_EQ(tables.GetSpecialMixData()->id, 2);
    EXPECT_EQ(tables.GetSpecialMixData()->StarRate(), 0);

    Rows<CHeroMixData> found;
    // 1237 is not a material itself. It finds recipes because 1231, 1233 and 1239 share its
    // leading digits 123.
    EXPECT_TRUE(tables.FindHeroMixDataByMaterial(1237, found));
    ASSERT_EQ(found.size(), 2);
    EXPECT_EQ(found[1]->id, 3);
    // 1241 stands only behind the empty third material of recipe 1, so it belongs to no recipe. A
    // failed search must also remove the two results left from the previous one.
    EXPECT_FALSE(tables.FindHeroMixDataByMaterial(1241, found));
    EXPECT_TRUE(found.empty());
}

TEST(Mixing, MatchesHeroes) {
    TestHeroes store;
    store.load();
    using enum CHeroMixMaterial::HeroType;
    using enum CHeroMixMaterial::StarType;
    // A case lists just the leading values that differ: {1201} is a hero with 4 stars, level 1, no
    // transcendence and skills at level 1.
    struct Hero {
        int vnum = 1200, star = 4, level = 1, trans = 0, skill = 1;
    };
    // The excess is checked even when the hero does not fit. In the third case, 1203 is a later
    // form than 1201, and 5 stars, level 3, transcendence 1 and skill level 2 exceed 4, 1, 0 and
    // 1, which gives "atslkf". "MAX" at 2 stars means level 10, so level 9 fails. BIRTH does not
    // go by the current stars: hero 1200 with 5 stars fails a demand for 4.
    const struct {
        CHeroMixMaterial asked;
        Hero hero;
        bool fits;
        // Letters for the requirements that the hero exceeds: (a)wakening, (t)ranscendence, (s)tars, (l)evel, s(k)ills.
        // (f) means that he is a form of the hero whose ID the recipe names.
        std::string over;
    } cases[] = {
        {{ID, "1201", GROW, 4, "1", 1, 1}, {1201}, true, "f"},
        {{ID, "1201", GROW, 4, "1", 1, 1}, {1200}, false, "f"}, // 1200 is an earlier form of 1201
        {{ID, "1201", GROW, 4, "1", 1, 1}, {1203, 5, 3, 1, 2}, true, "atslkf"},
        {{ID, "1201", GROW, 4, "1", 1, 1}, {1500}, false, ""},
        {{KIND, "12", GROW, 4, "1", 1, 1}, {1201}, true, ""},
        {{KIND, "15", GROW, 4, "1", 1, 1}, {1201}, false, "a"},
        {{ALL, "ALL", GROW, 4, "1", 1, 1}, {1201}, true, "a"},
        {{ALL_1, "ALL", GROW, 4, "1", 1, 1}, {1200}, false, ""},
        {{ALL_1, "ALL", GROW, 4, "1", 1, 1}, {1202}, true, "a"},
        {{ALL_2, "ALL", GROW, 4, "1", 1, 1}, {1201}, false, ""},
        {{ALL_2, "ALL", GROW, 4, "1", 1, 1}, {1202}, true, ""},
        {{ALL, "ALL", GROW, 2, "MAX", 1, 1}, {1200, 2, 9}, false, ""},
        {{ALL, "ALL", GROW, 2, "MAX", 1, 1}, {1200, 2, 10}, true, ""},
        {{ALL, "ALL", GROW, 2, "MAX", 1, 1}, {1200, 3, 1}, true, "s"}, // with more stars than needed, any level fits
        {{ALL, "ALL", GROW, 4, "1", 1, 1}, {1200, 3, 5}, false, "l"},
        {{ALL, "ALL", BIRTH, 4, "1", 1, 1}, {1200, 5}, false, "s"},
        {{ALL, "ALL", BIRTH, 3, "1", 1, 1}, {1200, 3}, true, ""},
        {{ALL, "ALL", GROW, 4, "1", 3, 3}, {1200}, false, ""},
        {{ALL, "ALL", GROW, 4, "1", 3, 3}, {1200, 4, 1, 1}, true, ""}, // transcended heroes need no skill levels
    };
    for (auto& given : cases) {
        auto hero = make<CharacterInformation>();
        hero->vnum = given.hero.vnum;
        hero->star_rate = given.hero.star;
        hero->level = given.hero.level;
        hero->trans_level = given.hero.trans;
        hero->skill_level_0 = hero->skill_level_1 = given.hero.skill;
        CHeroMixMaterial::MATCH_INFO info;
        bool fits = given.asked.MATCH(hero, info);
        // The letters are joined in the fixed order a, t, s, l, k, f, and the expected strings
        // must follow it. Both skills get the same level above, so k stands for both flags
        // together.
        std::string over = std::string(info.bOverAwaken ? "a" : "") + (info.bOverTrans ? "t" : "") +
                           (info.bOverStar ? "s" : "") + (info.bOverLevel ? "l" : "") +
                           (info.bOverSkillLevel0 && info.bOverSkillLevel1 ? "k" : "") +
                           (info.bMatchBaseVnum ? "f" : "");
        // The distance from the start of the array is the number of the case in a failure message.
        // This works only while the loop takes its elements by reference.
        auto index = &given - cases;
        EXPECT_EQ(fits, given.fits) << index;
        EXPECT_EQ(over, given.over) << index;
    }
    // The flag is set beforehand to prove that a match clears old results, even when there is no
    // hero.
    CHeroMixMaterial::MATCH_INFO info{.bOverStar = true};
    EXPECT_FALSE(cases[0].asked.MATCH(nullptr, info));
    EXPECT_FALSE(info.bOverStar);
}

TEST(Mixing, ListsVisibleHeroes) {
    TestTables store{{"heroesSelectData",
                      "vnum,Grade,Name,Job,Prop,StartStarRate,Visible\n"
                      "1,ss,A,healer,fire,4,true\n2,S,B,Tanker,Dark,4,TRUE\n3,S,C,Tanker,Dark,4,false\n4,S,D,Tanker,"
                      "Dark,5,true\n1,S,E,Tanker,Dark,4,true\n"}};
    auto& tables = GameDataTable::Instance();
    tables.Initialize_SelectHeroDataTable();
    EXPECT_EQ(tables.GetSelectHeroData(4).size(), 2);
    auto tankers = tables.GetSelectHeroData_Job(4, JOB_TYPE::Tanker);
    // Hero 3 is hidden and hero 4 starts with 5 stars. The second row of hero 1 is a Tanker, but
    // the first row, a healer, is the one that counts.
    ASSERT_EQ(tankers.size(), 1);
    EXPECT_EQ(tankers[0]->vnum, 2);
}
