#include <gtest/gtest.h>

#include "client/battle/blows/AI_Base.h"
#include "client/battle/skills/Skill_GlobalEnemy.h"
#include "client/battle/units/Leaderless.h"
#include "tests/client/battle/BattleGround.h"

namespace game {
namespace {

// Wounds all monsters that cast no skills, since only wounded monsters run away.
void hurtOrdinaryOnes() {
    eachUnit(names::Monster, [](PlayerController& foe) {
        if (!foe.object().component<AI_Base>() && foe.HPRate() > 0.25f)
            foe.characterInfo->HP = foe.characterInfo->HPMaximum / 4;
    });
}

TEST(TheLastOfAWave, RunWhenNobodyWithATrickIsLeft) {
    BattleGround ground(1, WORLD_TYPE::DUNGEON, 3, 2); // two trolls and a singer
    for (int place = 0; place < 4; place++) ground.realHero(1100, 6, 60, place);
    bool hasSingerDied = false;
    size_t runners = 0;
    float farthestRunner = 0; // metres from the middle
    int stepsBehindRunners = 0; // physics steps in which a hero followed a runner
    ground.screen->play = [&] {
        hurtOrdinaryOnes();
        size_t now = 0;
        for (const Leaderless& runner : componentsOf<Leaderless>()) {
            now++;
            farthestRunner = std::max(farthestRunner, unitOf(&runner.object())->LandPosition().length());
        }
        runners = std::max(runners, now);
        eachUnit(names::Player, [&](const PlayerController& hero) {
            const PlayerController* goal = hero.IsMove() ? unitOf(hero.moveTarget.get()) : nullptr;
            stepsBehindRunners += goal && runsHome(*goal);
        });
        eachUnit(names::Monster, [&](PlayerController& foe) {
            if (hasSingerDied || !foe.object().component<AI_Base>()) return;
            EXPECT_EQ(runners, 0u);
            hasSingerDied = true;
            foe.characterInfo->HP = 0;
            foe.SetState(foe.Hit(HitInfo(nullptr, &foe, 0)));
        });
    };
    ground.run(ground.begin(), 10);
    EXPECT_TRUE(hasSingerDied);
    EXPECT_EQ(runners, 2u);
    EXPECT_GT(farthestRunner, 6) << "they fall in the picture";
    EXPECT_EQ(stepsBehindRunners, 0);
}

// The golden cat doesn't belong to the wave, so its death frightens nobody.
TEST(TheLastOfAWave, FightOnWhenAGoldenCatIsCaught) {
    BattleGround ground(1, WORLD_TYPE::DUNGEON, 3, 2);
    ground.realHero(1100, 1, 1, 0);
    const auto fell = [](PlayerController& foe) {
        foe.characterInfo->HP = 0;
        foe.SetState(foe.Hit(HitInfo(nullptr, &foe, 0)));
    };
    int step = 0;
    bool runs = false;
    ground.screen->play = [&] {
        runs |= findAny<Leaderless>() != nullptr;
        if (++step > 10) return;
        Ref<PlayerController> cat, singer;
        eachUnit(names::Monster,
                 [&](PlayerController& foe) { (foe.object().component<AI_Base>() ? singer : cat) = &foe; });
        cat->Goldencat = true;
        if (step == 1) fell(*singer);
        if (step < 10) return;
        EXPECT_FALSE(runs);
        hurtOrdinaryOnes();
        fell(*cat);
    };
    Battle& battle = ground.begin();
    battle.GoldencatTreasureBox = ground.figure();
    ground.run(battle, 5);
    EXPECT_TRUE(battle.KillTheCat);
    EXPECT_FALSE(runs);
}

// When the last monster that casts skills dies, the others run away, and the battle is won. It must stay won even if
// all heroes die afterwards.
TEST(TheLastOfAStage, MakeTheBlowBeforeTheLastOne) {
    BattleGround ground(1, WORLD_TYPE::DUNGEON, 2, 5);
    Battle::Zone = 2;
    for (int place = 0; place < 4; place++) ground.realHero(1100, 6, 60, place);
    bool isDecided = false;
    ground.screen->play = [&] {
        hurtOrdinaryOnes();
        isDecided |= Battle::IsDecided();
        const Name tag = isDecided ? names::Player : names::Monster;
        eachUnit(tag, [&](PlayerController& unit) {
            const bool hasTrick = unit.object().component<AI_Base>() != nullptr;
            if (unit.IsDead() || Battle::IsDecided() != isDecided || (!isDecided && !hasTrick)) return;
            unit.characterInfo->HP = 0;
            unit.SetState(unit.Hit(HitInfo(nullptr, &unit, 0)));
        });
    };
    Battle& battle = ground.begin();
    ground.run(battle, 40);
    ASSERT_TRUE(isDecided);
    EXPECT_FALSE(battle.lastHitPlayer->component<Leaderless>()) << "nobody has struck him";
    EXPECT_EQ(ground.screen->results, std::vector<int>{Battle::WIN});
}

} // namespace
} // namespace game
