#include <gtest/gtest.h>

#include "client/model/Tutorial.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "tests/client/battle/BattleGround.h"

namespace game {
namespace {

struct Watched {
    const char* name;
    int act, stage;
    DUNGEON_DIFFICULTY difficulty;
    std::vector<int> heroes;
    int star, level;
};

// The heroes must win even if the player does nothing. `name` says what could keep both sides alive for ever.
TEST(AFightWithoutOrders, ComesToAnEnd) {
    using enum DUNGEON_DIFFICULTY;
    const std::vector<int> sturdy = {1103, 28500, 3103};
    const Watched fights[] = {{"new honey before the old is gone", 1, 3, EASY, {1100, 3100}, 2, 1},
                              {"a shield over all who are near", 2, 3, EASY, sturdy, 3, 7},
                              {"armour that comes later, and cannot walk", 3, 4, EASY, sturdy, 4, 1},
                              {"both sides miss in the dark", 3, 7, EASY, sturdy, 4, 1}};
    for (auto& fight : fights) {
        SCOPED_TRACE(fight.name);
        BattleGround ground(1, WORLD_TYPE::DUNGEON, fight.act, fight.stage, fight.difficulty);
        Tutorial::isInTutorials = [] { return true; }; // in the tutorial, heroes cannot die
        PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(WORLD_TYPE::DUNGEON), 0);
        for (int place = 0; const int hero : fight.heroes)
            ground.realHero(BattleGround::recordOf(hero, fight.star, fight.level), place++);
        EXPECT_LT(ground.runStage(900), 900);
        EXPECT_EQ(ground.screen->results, std::vector<int>{Battle::WIN});
        World::reset();
    }
}

} // namespace
} // namespace game
