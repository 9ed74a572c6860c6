#include <algorithm>

#include <gtest/gtest.h>

#include "client/battle/Skill_Attack.h"
#include "client/battle/Skill_Heal.h"
#include "tests/client/battle/BattleGround.h"

namespace game {
namespace {

// Whole battles in the game's own stages.

TEST(ABattle, IsWonByStrongHeroes) {
    BattleGround ground;
    for (int place = 0; place < 4; place++) ground.hero(1100, 30, place);
    Battle& battle = ground.begin();
    EXPECT_LT(ground.run(battle, 180), 120);
    EXPECT_EQ(ground.screen->results, std::vector<int>{Battle::WIN});
    std::ranges::sort(battle.KillMobs);
    EXPECT_EQ(battle.KillMobs, (std::vector{900100, 900100, 900200, 900400}));
    EXPECT_EQ(battle.GetDeathCount(battle.Monsters()), 4);
    EXPECT_EQ(ground.device.complaints(), "");
}

TEST(ABattle, IsLostByWeakHeroes) {
    BattleGround ground;
    ground.hero(1100, 1, 0).characterInfo->HPMaximum = 50;
    Battle& battle = ground.begin();
    EXPECT_LT(ground.run(battle, 180), 120);
    EXPECT_EQ(ground.screen->results, std::vector<int>{Battle::LOSE});
    EXPECT_EQ(ground.device.complaints(), "");
}

static std::vector<std::string> fight(uint64_t seed) {
    BattleGround ground(seed);
    for (int place = 0; place < 3; place++) ground.hero(1100, 12, place);
    ground.run(ground.begin(), 180);
    return ground.screen->damage;
}

TEST(ABattle, IsTheSameWithTheSameSeed) {
    const auto first = fight(7);
    EXPECT_GT(first.size(), 10u);
    EXPECT_EQ(fight(7), first);
    EXPECT_NE(fight(8), first);
}

TEST(Stages, AllEnd) {
    for (int act = 1; act <= 3; act++)
        for (int stage = 1; stage <= 8; stage++) {
            const int level = BattleGround::levelOf(act, stage, DUNGEON_DIFFICULTY::EASY);
            if (level == 0) continue;
            SCOPED_TRACE(format("{0}-{1}", act, stage));
            BattleGround ground(1, WORLD_TYPE::DUNGEON, act, stage);
            int place = 0;
            for (int hero : {1100, 3100, 11100, 32500}) ground.heroOfLevel(hero, level, place++);
            EXPECT_LT(ground.runStage(400), 400);
            EXPECT_EQ(ground.screen->results.size(), 1u);
            EXPECT_EQ(ground.device.complaints(), "");
        }
}

// Units die, change sides and get statuses in the middle of everything, and the battle still ends.
TEST(ABattle, SurvivesWhateverHappens) {
    for (uint64_t seed = 1; seed <= 20; seed++) {
        SCOPED_TRACE(seed);
        BattleGround ground(seed);
        for (int place = 0; place < 5; place++) ground.hero<Skill_Attack, Skill_Heal>(1100, 10, place);
        Battle& battle = ground.begin();
        Random chance(seed);
        while (!battle.LEVEL_ENDED() && gameTime() < 400) {
            World::frame(chance.range(0.005f, 0.1f));
            auto& side = chance.chance(0.5f) ? battle.Players() : battle.Monsters();
            const auto* picked = chance.pick(side);
            PlayerController* unit = picked ? unitOf(picked->get()) : nullptr;
            if (!unit || !unit->bInit) continue;
            const int what = chance.range(0, 300);
            if (what < 57) unit->ActiveStatus(unit, static_cast<EffectType>(what), 0.2f, 2, 0, 999, true, false);
            else if (what == 58) unit->SetDie(&unit->object());
            else if (what == 59) picked->get()->destroy();
            else if (what == 60) picked->get()->destroyNow();
            else if (what == 61) unit->OnHit(HitInfo(nullptr, unit, 1 << 30));
            else if (what == 62) battle.SetSlomo(chance.unit(), chance.unit(), true);
            else if (what == 63) battle.PauseGame();
            else if (what < 75) battle.UnpauseGame();
            else if (what == 75) unit->SelectTargetPos({chance.range(-9.0f, 9.0f), 0, 0}, false);
            else if (what == 76) unit->OnInvisible(1);
            else if (what == 77) unit->object().hide();
        }
        EXPECT_TRUE(battle.LEVEL_ENDED());
    }
}

} // namespace
} // namespace game
