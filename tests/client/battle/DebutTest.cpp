#include "client/battle/Debut.h"

#include <optional>

#include <gtest/gtest.h>

#include "client/records/LobbyRecords.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "tests/client/battle/BattleGround.h"
#include "tests/client/model/TestUserData.h"

namespace game {
namespace {

// The party would beat each of these waves before anybody in it has moved.
TEST(Debut, ShowsItsTrickToTheStrongestParty) {
    const std::pair<int, int> stages[] = {{1, 1}, {1, 3}, {1, 5}, {2, 3}, {2, 7}, {3, 1}, {3, 4}, {3, 8}};
    for (auto [act, stage] : stages) {
        SCOPED_TRACE(format("{0}-{1}", act, stage));
        BattleGround ground(1, WORLD_TYPE::DUNGEON, act, stage);
        PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(WORLD_TYPE::DUNGEON), 1);
        for (int place = 0; const int hero : {1100, 28500, 73200, 3100}) ground.realHero(hero, 6, 30, place++);
        std::optional<Debut::State> last; // it may fall in the step in which all have seen it
        ground.screen->play = [&] {
            for (const Debut& debut : componentsOf<Debut>()) last = debut.Now();
        };
        ground.runStage(120);
        EXPECT_EQ(last, Debut::State::Shown);
        EXPECT_EQ(ground.screen->results, std::vector<int>{Battle::WIN});
        World::reset();
    }
}

TEST(Debut, IsOverForWhoeverHasWonTheStage) {
    for (const bool isWon : {false, true}) {
        World::reset();
        BattleGround ground(1, WORLD_TYPE::DUNGEON, 2, 1);
        auto act = make<ActInfo>();
        act->stageInfos.set("1", make<StageInfo>(StageInfo{.clear = isWon}));
        TestUserData::make().worldInfos.set("DUNGEON_2_EASY", act);
        ground.realHero(1100, 6, 30, 0);
        bool isSeen = false;
        ground.screen->play = [&] {
            for ([[maybe_unused]] const Debut& debut : componentsOf<Debut>()) isSeen = true;
        };
        ground.runStage(5);
        EXPECT_EQ(isSeen, !isWon);
    }
}

} // namespace
} // namespace game
