#include "client/battle/Encore.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <utility>

#include "client/battle/BlowOnAll.h"
#include "client/battle/Skill_HideGlobalEnemy.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "tests/client/battle/BattleGround.h"

namespace game {
namespace {

// The party would beat each of these chiefs before he has moved.
TEST(Encore, LetsAChiefActTwiceBeforeTheStrongestParty) {
    using enum DUNGEON_DIFFICULTY;
    const std::pair<DUNGEON_DIFFICULTY, int> chiefs[] = {{EASY, 1}, {EASY, 2}, {EASY, 3},
                                                         {HARD, 1}, {HARD, 2}, {HARD, 3}};
    for (auto [difficulty, act] : chiefs) {
        SCOPED_TRACE(format("difficulty {0}, {1}-8", static_cast<int>(difficulty), act));
        BattleGround ground(1, WORLD_TYPE::DUNGEON, act, 8, difficulty);
        PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(WORLD_TYPE::DUNGEON), 1);
        for (int place = 0; const int hero : {1100, 28500, 73200, 3100}) ground.realHero(hero, 6, 30, place++);
        int shown = 0, health = 0;
        float fellAt = 0, longest = 0; // for which his gauge stands still
        ground.screen->play = [&] {
            for (const Encore& encore : componentsOf<Encore>()) {
                const PlayerController& chief = *unitOf(&encore.object());
                shown = encore.Shown();
                if (std::exchange(health, chief.HP()) != chief.HP() || chief.IsInvisible()) fellAt = battleTime();
                longest = std::max(longest, battleTime() - fellAt);
            }
        };
        ground.runStage(240);
        EXPECT_GE(shown, 2);
        EXPECT_LT(longest, 4);
        EXPECT_EQ(ground.screen->results, std::vector<int>{Battle::WIN});
        World::reset();
    }
}

// He takes more than a second from the end of his preparation until he lands on everybody.
TEST(Encore, WarnsOfAGreatBlowUntilItFalls) {
    BattleGround ground(1, WORLD_TYPE::DUNGEON, 1, 8);
    PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(WORLD_TYPE::DUNGEON), 1);
    for (int place = 0; const int hero : {1100, 28500, 73200, 3100}) ground.realHero(hero, 3, 25, place++);
    int blows = 0;
    bool isAnnounced = false;
    ground.screen->play = [&] {
        for (const Encore& encore : componentsOf<Encore>()) {
            const auto* landing = encore.object().component<Skill_HideGlobalEnemy>();
            const bool wasAnnounced = std::exchange(isAnnounced, announcedBlow(*unitOf(&encore.object())) == landing);
            if (!wasAnnounced || isAnnounced) continue;
            EXPECT_TRUE(landing->hasStruck);
            blows++;
        }
    };
    ground.runStage(240);
    EXPECT_GT(blows, 0);
}

} // namespace
} // namespace game
