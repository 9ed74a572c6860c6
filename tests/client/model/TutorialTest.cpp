#include <gtest/gtest.h>

#include "client/model/Tutorial.h"

#include "client/records/LobbyRecords.h"
#include "tests/client/emulation/Emulation.h"
#include "tests/client/model/TestUserData.h"

using namespace game;
using enum Tutorial::LOCK_CATEGORY;
using enum DUNGEON_DIFFICULTY;

namespace {

struct FeatureLocks : testing::Test {
    Emulation device;
    TestUserData& player = TestUserData::make();

    void clear(int act, int stage, DUNGEON_DIFFICULTY difficulty = DUNGEON_DIFFICULTY::EASY) {
        auto progress = make<StageInfo>();
        progress->clear = true;
        auto known = make<ActInfo>();
        known->stageInfos.set(std::to_string(stage), progress);
        player.worldInfos.set(UserDataManager::GetActKey(WORLD_TYPE::DUNGEON, act, difficulty), known);
    }
};

} // namespace

TEST_F(FeatureLocks, OpenWithAStageOfTheStory) {
    const struct {
        Tutorial::LOCK_CATEGORY feature;
        int act, stage;
        DUNGEON_DIFFICULTY difficulty = DUNGEON_DIFFICULTY::EASY;
    } cases[] = {
        {HERO_INV, 1, 2},           {REPEAT_BATTLE, 1, 2},  {HERO_INV_ENHANCE, 1, 4},      {ETC, 1, 4},
        {BASE_TUTORIAL, 1, 4},      {ARENA, 2, 8},          {SOUL_DUNGEON, 3, 8},          {CAT_DUNGEON, 1, 4, HARD},
        {PROP_DUNGEON, 1, 8, HARD}, {GUERILLA, 2, 8, HARD}, {GUERILLA_DUNGEON, 2, 8, HARD}};
    for (auto& [feature, act, stage, difficulty] : cases) {
        player.worldInfos.clear();
        clear(act, stage - 1, difficulty);
        EXPECT_TRUE(Tutorial::IsLock(feature)) << enumText(feature);
        clear(act, stage, difficulty);
        EXPECT_FALSE(Tutorial::IsLock(feature)) << enumText(feature);
    }
}

TEST_F(FeatureLocks, OpenWithTheLevelOfThePlayer) {
    for (auto feature : {TOWER_OF_EXAM, HEROADVENT, WROLD_BOSS, GUILD}) {
        player.userinfo->level = 9;
        EXPECT_TRUE(Tutorial::IsLock(feature));
        player.userinfo->level = 10;
        EXPECT_FALSE(Tutorial::IsLock(feature));
    }
}

TEST_F(FeatureLocks, WaitForTheFirstEquipment) {
    clear(1, 4);
    Tutorial::isAtStep = [](std::string_view step) { return step == "Tutor_6"; };
    std::string why;
    EXPECT_TRUE(Tutorial::IsLock(BASE_TUTORIAL, &why));
    EXPECT_FALSE(why.empty());
    EXPECT_TRUE(Tutorial::IsLock(CRYSTAL_STORE, &why));
    EXPECT_EQ(why, "");
}
