/*
 * Checks the clips shown around a stage, the guest heroes lent for a stage and the speech bubbles
 * of heroes. The clips are grouped by world, difficulty, act, stage and scene type. Guests are
 * found in two steps, from the place of a stage to its id and from there to the heroes, so that
 * test loads two tables.
 */
#include "client/data/Story.h"

#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/widgets/Localization.h"
#include "tests/client/data/TestTables.h"

using namespace game;

static GameDataTable& tables() { return GameDataTable::Instance(); }

TEST(Story, HasClipsBeforeAndAfterStages) {
    // The headings are kept apart because the faulty rows below need them again.
    std::string columns = "World,Difficulty,Act,Stage,SceneType,MainValue,Identity,Time\n";
    TestTables texts{
        {"scenario_new",
         columns +
             "DUNGEON,HARD,2,5,POST,Speech,Mira,1.5\nDUNGEON,HARD,2,5,PRE,Wait,,1\nDUNGEON,HARD,2,5,POST,Wait,,2\n"}};
    tables().Initialize_Scenario();
    auto clips = tables().GetScenario(WORLD_TYPE::DUNGEON, DUNGEON_DIFFICULTY::HARD, 2, 5, SCENE_TYPE::POST);
    // The PRE clip between the two POST clips is left out, and the others keep their order in the
    // table.
    ASSERT_EQ(clips.size(), 2u);
    EXPECT_EQ(clips[0]->GetMainKey(), "DUNGEON_HARD_2_5_POST");
    EXPECT_EQ(clips[0]->Identity, "Mira");
    EXPECT_FALSE(tables().HasScenario(WORLD_TYPE::DUNGEON, DUNGEON_DIFFICULTY::EASY, 2, 5, SCENE_TYPE::POST));
    // Each row has one unknown word, first as scene type and then as main value. Either one makes
    // the whole load fail.
    for (const char* mistake : {"DUNGEON,HARD,2,5,LATER,Wait,,\n", "DUNGEON,HARD,2,5,PRE,Dance,,\n"}) {
        texts.texts["scenario_new"] = columns + mistake;
        EXPECT_THROW(tables().Initialize_Scenario(), Error) << mistake;
    }
}

TEST(Story, FindsGuestHeroesByStage) {
    // The id of a guest row is the id of a stage, so row 7 belongs to stage 1 of act 1.
    TestTables texts{{"scenarioherodata", "id,ScenarioHero01Id\n7,80100\n"},
                     {"world_dungeon_proto",
                      "id,world_type,act,stage,difficulty\n7,DUNGEON,1,1,EASY\n8,DUNGEON,1,2,EASY\n"}};
    tables().Initialize_UsableNPCData();
    tables().Initialize_WorldDungeonInfoTable();
    auto guests = [](WORLD_TYPE world, int stage) {
        return tables().GetScenarioHeroData(world, 1, stage, DUNGEON_DIFFICULTY::EASY);
    };
    EXPECT_EQ(guests(WORLD_TYPE::DUNGEON, 1)->heroes[0].Id, 80100);
    EXPECT_EQ(guests(WORLD_TYPE::DUNGEON, 2), nullptr);
    // Stage 2 exists but has no guests, while stage 3 does not exist. Both give null, so only the
    // log tells them apart.
    LogCapture log;
    EXPECT_EQ(guests(WORLD_TYPE::DUNGEON, 3), nullptr);
    EXPECT_TRUE(log.contains("World:DUNGEON, Act:1, Stage:3, Difficulty:EASY"));
}

TEST(Story, HasADefaultSpeechBubble) {
    // The row with hero 0 serves all heroes without a row of their own, such as 1300.
    TestTables texts{{"HeroTalkBoxData", "id,HeroVnum,Key\na,0,All\nb,1200,Mira\n"}};
    tables().Initialize_HeroTalkBoxTable();
    EXPECT_EQ(tables().GetHeroTalkBoxMsg(1200), localized("Mira"));
    EXPECT_EQ(tables().GetHeroTalkBoxMsg(1300), localized("All"));
    // If both texts were equal, the two checks above could not show which row was used.
    EXPECT_NE(localized("Mira"), localized("All"));
}
