/*
 * Checks the stages of the world with their links and opening times, the drops that an act
 * collects from its stages, and the chapters that group acts. The tests of stages and drops pass
 * their rows through load, which puts them under the common headings and fills the shared
 * GameDataTable. Drops join several tables, so all of these have to be loaded before the drops of
 * an act are built.
 */
#include "client/data/Stages.h"

#include <gtest/gtest.h>

#include "client/data/Chapters.h"
#include "client/data/Drops.h"
#include "client/data/Heroes.h"
#include "tests/client/data/TestHeroes.h"

using namespace game;

static constexpr auto EASY = DUNGEON_DIFFICULTY::EASY;
static constexpr auto DUNGEON = WORLD_TYPE::DUNGEON;
static GameDataTable& tables() { return GameDataTable::Instance(); }

// The store belongs to the caller, who can add further tables to it before or after this call.
static void load(TestTables& texts, const std::string& rows) {
    texts.texts["world_dungeon_proto"] =
        "id,world_type,act,stage,difficulty,cost,drop_item01,drop_item02,next_stage_id_1,openflag_stage_desc,open_date,"
        "open_time01,open_day\n" +
        rows;
    tables().Initialize_WorldDungeonInfoTable();
}

TEST(Stages, AreLinked) {
    TestTables texts;
    load(texts,
         "18,DUNGEON,1,8,EASY,6,0,0,21,17,,,\n"
         "21,DUNGEON,2,1,EASY,7,0,0,22,18,,,\n"
         "28,DUNGEON,2,8,EASY,8,0,0,,27,,,\n"
         "90,GUERILLA,1,8,EASY,8,0,0,21,,,,\n");
    // A stage number past either end of an act leads to the neighbouring act. Stage 9 of act 1
    // becomes the first stage of act 2, id 21, and stage 0 of act 2 becomes the last stage of act
    // 1, id 18.
    EXPECT_EQ(tables().GetDungeonMinMaxStageData(DUNGEON, 1, 9, EASY)->id, 21);
    EXPECT_EQ(tables().GetDungeonMinMaxStageData(DUNGEON, 2, 0, EASY)->id, 18);
    // There is no way on from a gap inside an act, from stage 28, which has no next stage, or in
    // an act without stages. Stage 90 names 21 as its next stage, but that one belongs to another
    // world.
    struct {
        WORLD_TYPE world;
        int act, stage;
    } none[] = {{DUNGEON, 1, 5}, {DUNGEON, 2, 9}, {DUNGEON, 3, 0}, {WORLD_TYPE::GUERILLA, 1, 9}};
    for (auto& [world, act, stage] : none)
        EXPECT_FALSE(tables().GetDungeonMinMaxStageData(world, act, stage, EASY)) << act << " " << stage;
    EXPECT_EQ(tables().GetStageOpendKey(DUNGEON, 2, 1, EASY), 18);
    // An empty field gives 0, which means that no stage is named.
    EXPECT_EQ(tables().GetStageOpendKey(WORLD_TYPE::GUERILLA, 1, 8, EASY), 0);
    EXPECT_EQ(tables().GetWorldDungeonInfo(28).cost, 8);
    // An unknown id gives an empty record, recognizable by act 0.
    EXPECT_EQ(tables().GetWorldDungeonInfo(29).act, 0);
    EXPECT_EQ(tables().GetAllDungeonInfo().front().id, 18);
    // The table has no row for this world, so the 5 slots do not come from it.
    EXPECT_EQ(tables().GetStageRewardInfo(WORLD_TYPE::ARENA_DEFENCE_DECK, 7, 3, DUNGEON_DIFFICULTY::HELL).slots, 5);
}

TEST(Stages, HaveOpeningTimes) {
    TestTables texts;
    // Days are separated by slashes, and an empty field means all seven. The slash at the end of
    // "1/3/" leaves an empty part, which makes the whole row invalid. Only one of the ids 199999
    // and 200000 counts as a stage of ADVENT.
    load(texts,
         "1,GUERILLA,1,1,EASY,,,,,,2026-12-24,20:30,1/3\n"
         "2,GUERILLA,1,2,EASY,,,,,,,,\n"
         "3,GUERILLA,1,3,EASY,,,,,,,,1/3/\n"
         "199999,ADVENT,1,1,EASY,,,,,,soon,25:00,\n"
         "200000,ADVENT,1,2,EASY,,,,,,,,\n");
    auto first = tables().GetWorldDungeonInfo(1);
    EXPECT_EQ(first.open_day, (std::vector<int>{1, 3}));
    EXPECT_EQ(first.open_date(), DateTime(2026, 12, 24));
    // A date or time that is not given is the smallest possible value.
    EXPECT_EQ(first.close_date(), DateTime::min());
    EXPECT_EQ(first.open_time01(), TimeSpan::minutes(20 * 60 + 30));
    EXPECT_EQ(first.open_time02(), TimeSpan::min());
    EXPECT_EQ(tables().GetWorldDungeonInfo(2).open_day.size(), 7u);
    EXPECT_EQ(tables().GetStageCount(WORLD_TYPE::GUERILLA, 1, EASY), 2); // the third stage has no readable days
    EXPECT_EQ(tables().GetStageCount(WORLD_TYPE::ADVENT, 1, EASY), 1);
    auto unreadable = tables().GetWorldDungeonInfo(199999);
    EXPECT_EQ(unreadable.open_date(), DateTime::max()); // never opens
    // Unlike an unreadable date, an unreadable time such as 25:00 is treated as not given.
    EXPECT_EQ(unreadable.open_time01(), TimeSpan::min());
}

TEST(Drops, ListTheDropsOfAnAct) {
    TestHeroes texts;
    texts.load();
    // Both stages of act 1 use drop group 5, so its rewards are met twice and must not be listed
    // twice. Group 7 has no rows.
    load(texts,
         "1,DUNGEON,1,1,EASY,,5,0,,,,,\n"
         "2,DUNGEON,1,2,EASY,,6,5,,,,,\n"
         "3,DUNGEON,2,1,EASY,,7,0,,,,,\n");
    texts.texts["itemperdata"] = "id,ATKPerValue,DEFPerValue,HPPerValue,PropertyPerValue\n1,0,10,10,5\n2,3,4,0,0\n";
    texts.texts["runeperdata"] = "id,Rune2Value,Rune7Value\n1,5,5\n";
    texts.texts["worlddropdata"] =
        "id,RewardType01,RewardType02,RewardType03,RewardMinValue,RewardMaxValue,PerValue\n"
        "5,HERO,1200,1,1,1,10\n5,ITEM,SWORD,1,1,1,10\n5,GOLD,100,0,1,1,10\n"
        "6,HERO,1200,2,1,1,10\n6,ITEM,SWORD,2,1,1,10\n6,RUNE,Rune4,1,1,1,10\n";
    tables().Initialize_ItemPerData();
    tables().Initialize_RunePerData();
    tables().Initialize_WorldDropDatas();
    auto drops = tables().BuildDropData(DUNGEON, 1, EASY);
    // The third column of an ITEM reward names a row of itemperdata, and each value above 0 there
    // adds a set. Row 1 gives DEF, HP and Property. Row 2 adds ATK, and its DEF is already listed.
    EXPECT_EQ(drops.item_setList,
              (std::vector{ITEM_SET::SetHP, ITEM_SET::SetDEF, ITEM_SET::SetProperty, ITEM_SET::SetATK}));
    // Hero 1200 drops with 1 star in group 5 and with 2 in group 6. He is listed once, with the
    // higher number.
    ASSERT_EQ(drops.hero_List.size(), 1u);
    EXPECT_EQ(drops.hero_List[0].kind->vnum, 1200);
    EXPECT_EQ(drops.hero_List[0].stars, 2);
    // The runes come from the columns of runeperdata, not from the name Rune4 in the reward.
    EXPECT_EQ(drops.rune_typeList, (std::vector{RUNE_TYPE::Rune2, RUNE_TYPE::Rune7}));
    EXPECT_THROW(tables().BuildDropData(DUNGEON, 2, EASY), Error); // unknown drop group
    // An act without stages has no drops and is no error.
    EXPECT_TRUE(tables().BuildDropData(DUNGEON, 3, EASY).hero_List.empty());
}

TEST(Chapters, ContainActsAndMissions) {
    TestTables texts;
    texts.texts["chapter_reward"] = "id,difficulty,act,county\n70,HARD,7,2\n";
    tables().Initialize_ChapterInfo();
    tables().Initialize_ChapterRewardTable();
    // The acts are the borders of the chapters: 5 ends chapter 1, 6 and 8 enclose chapter 2, and
    // 11 is the last act of chapter 3.
    for (auto [act, chapter] : {std::pair{1, 1}, {5, 1}, {6, 2}, {8, 2}, {11, 3}})
        EXPECT_EQ(tables().GetChapterFromAct(act), chapter);
    EXPECT_EQ(tables().GetStartActFromChapter(2), 6);
    EXPECT_EQ(tables().GetEndActFromChapter(2), 8);
    EXPECT_EQ(tables().GetLastChapter(), 3);
    EXPECT_EQ(tables().GetLastHellDifficultChapter(), 3);
    EXPECT_EQ(tables().GetLastHellDifficultAct(), 11);
    EXPECT_EQ(tables().GetChapterRewardData(70)->KEY(), "HARD_7_2");
    EXPECT_FALSE(tables().GetChapterRewardData(71));
    EXPECT_EQ(tables().GetChapterRewardDataForAct(DUNGEON_DIFFICULTY::HARD, 7, 2)->id, 70);
    // The exception is caught by hand because its text matters too. FAIL covers the case that
    // nothing is thrown.
    try {
        tables().GetChapterFromAct(12);
        FAIL();
    } catch (const Error& error) {
        EXPECT_STREQ(error.what(), "[GetChapterFromAct]12 is not found in chapterInfos(value)");
    }
}
