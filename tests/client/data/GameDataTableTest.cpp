/*
 * Steps through the frame-by-frame load of the game tables, then checks lookups in the level and
 * guest hero tables. Table text comes from memory: the load tests replace the static hook
 * GameDataTable::LoadGameData, while the others fill a TestTables store. Rows can be found once
 * the matching Initialize_ call has run. The tests share GameDataTable::Instance(), and Reset()
 * makes a later step start without the rows read before.
 */
#include "client/data/GameDataTable.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "client/data/Levels.h"
#include "client/data/Story.h"
#include "engine/base/Log.h"
#include "engine/core/Task.h"
#include "engine/core/World.h"
#include "tests/client/data/TestTables.h"

using namespace game;
using testing::ElementsAre;

namespace {

class TableLoad : public testing::Test {
protected:
    void SetUp() override {
        // All tables except `missing` exist, without rows.
        GameDataTable::LoadGameData = [this](const std::string& name) -> std::optional<std::string> {
            // The lambda reads `missing` at each call, so a test can change it between two loads.
            // std::nullopt stands for a table that does not exist, while a lone header line is a
            // valid table.
            return name == missing ? std::nullopt : std::optional<std::string>("id\n");
        };
    }
    void TearDown() override { World::reset(); }

    Running<> load() {
        return startFree(
            GameDataTable::Instance().InitializeAllAsync([this](float done) { progress.push_back(done); }));
    }

    TestTables store;
    std::string missing;
    std::vector<float> progress;
};

} // namespace

TEST_F(TableLoad, ReportsOneStepPerFrame) {
    auto loading = load();
    // load() runs up to the first report at once, so n values exist before frame n. In round 13
    // the 1.0 is already reported, but bInitialized turns true one frame later.
    for (size_t frame = 1; frame <= 13; frame++) {
        EXPECT_EQ(progress.size(), frame);
        EXPECT_FALSE(GameDataTable::Instance().bInitialized);
        World::frame(0.02);
    }
    EXPECT_TRUE(GameDataTable::Instance().bInitialized);
    EXPECT_FALSE(loading.isRunning());
    EXPECT_THAT(progress, ElementsAre(0.01f, 0.05f, 0.08f, 0.1f, 0.2f, 0.3f, 0.4f, 0.5f, 0.6f, 0.7f, 0.8f, 0.9f, 1.0f));
}

TEST_F(TableLoad, StopsAtAMissingTable) {
    missing = "ContentsOpenFlag";
    LogCapture log;
    auto loading = load();
    World::run(20);
    EXPECT_TRUE(loading.hasFailed());
    EXPECT_TRUE(log.contains("ContentsOpenFlag.csv is null"));
    // The load fails after reporting 0.9 and never gets to 1.0.
    EXPECT_EQ(progress.back(), 0.9f);
    EXPECT_FALSE(GameDataTable::Instance().bInitialized);

    missing = "";
    // The same instance can load again after a failure, without Reset(). Dropping the returned
    // Running does not stop the task.
    load();
    World::run(20);
    EXPECT_TRUE(GameDataTable::Instance().bInitialized);
}

TEST(Levels, AreFoundByLevel) {
    TestTables store{{"userExpDataProto",
                      "Level,NeedExp,MaxKeyValue,reward_0_type,reward_0_value_0,reward_0_value_1\n"
                      "2,250,21,cash,30,\n"
                      "1,100,20,,,\n"}};
    auto& tables = GameDataTable::Instance();
    EXPECT_EQ(tables.GetUserMaxLevel(), 1);
    tables.Initialize_UserExpData();
    EXPECT_EQ(tables.GetUserMaxLevel(), 2);
    auto level = tables.GetUserExpData(2);
    EXPECT_EQ(level->MaxKeyValue, 21);
    EXPECT_EQ(level->reward_0_type, REWARD_TYPE::CASH);
    EXPECT_EQ(level->reward_0_value_0, "30");
    // The text lists level 2 first, so finding level 1 at index 0 shows that the array is sorted
    // by level.
    EXPECT_EQ(tables.GetUserExpDataArr()[0]->Level, 1);
    EXPECT_THROW(tables.GetUserExpData(3), Error);

    store.texts["userExpDataProto"] = "Level\n1\n1\n";
    GameDataTable::Reset();
    EXPECT_THROW(GameDataTable::Instance().Initialize_UserExpData(), DuplicateKeyError);
    store.texts["userExpDataProto"] = "\n";
    EXPECT_THROW(GameDataTable::Instance().Initialize_UserExpData(), Error);
}

TEST(Story, HasGuestHeroes) {
    TestTables store{{"scenarioherodata",
                      "id,ScenarioHero01Id,ScenarioHero01SkillLV02,ScenarioHero05Id,ScenarioHeroCoolTime\n"
                      "7,80100,3,80500,60\n"}};
    GameDataTable::Instance().Initialize_UsableNPCData();
    auto set = GameDataTable::Instance().GetScenarioHeroDataForID(7);
    EXPECT_EQ(set->heroes[0].Id, 80100);
    EXPECT_EQ(set->heroes[0].SkillLv02, 3);
    // Columns count from 01 and the array from 0, so ScenarioHero05Id fills heroes[4]. Slots
    // without columns keep Id 0.
    EXPECT_EQ(set->heroes[1].Id, 0);
    EXPECT_EQ(set->heroes[4].Id, 80500);
    EXPECT_EQ(set->ScenarioHeroCoolTime, 60);
    EXPECT_EQ(GameDataTable::Instance().GetScenarioHeroDataForID(8), nullptr);
}
