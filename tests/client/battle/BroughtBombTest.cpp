// In story mode, a bomb on a hero also hurts the enemies around him. So the player can send this hero to his enemies.
#include <optional>

#include <gtest/gtest.h>

#include "client/battle/orders/StandingOrder.h"
#include "client/battle/orders/StruckPlaces.h"
#include "client/battle/signs/UnitWords.h"
#include "tests/client/battle/BattleGround.h"

namespace game {
namespace {

constexpr int knight = 1100, healer = 3100, archer = 11100;

// Each test hands its steps to `play`, which runs again and again during `runStage`, and holds
// them back until the battle has its units. After the stage it also checks a counter or a flag,
// because a `play` that had returned early every time would otherwise pass without checking
// anything.
struct BroughtBomb : testing::Test {
    BattleGround ground{1, WORLD_TYPE::DUNGEON, 1, 6};

    // Returns the first living unit of a side that stands in the field and has finished
    // "FirstGoInside", or null if there is none. The number 0 accepts any unit. The answer can
    // change from frame to frame: once a monster dies, the next one is returned, so a test that
    // needs the same foe throughout must keep it.
    static PlayerController* unit(Name side, int number = 0) {
        PlayerController* found = nullptr;
        eachUnit(side, [&](PlayerController& one) {
            const bool isThere = one.InGround() && one.StateName() != "FirstGoInside";
            if (!found && isThere && !one.IsDead() && (number == 0 || one.characterInfo->No == number)) found = &one;
        });
        return found;
    }
    static float far(const PlayerController& a, const PlayerController& b) {
        return distance(a.LandPosition(), b.LandPosition());
    }
};

TEST_F(BroughtBomb, StrikesWhoStandsInItsCircle) {
    constexpr int strength = 600;
    struct Case {
        const char* name;
        bool isMoved; // whether the player has sent the bearer somewhere
        // Negative values put the enemy inside the circle: -0.1 is just within reach, 0.3 is
        // clearly out of it.
        float beyond; // metres from the edge of the explosion to the enemy
        // With a strength of 600, a bomb that was brought on purpose does 1.5 times as much, 900,
        // and one that goes off by chance does half, 300.
        int damage;
        bool isForFoe = false;
    } cases[] = {{"brought", true, -0.1f, 900},
                 {"brought to the foe", true, -0.1f, 900, true},
                 {"by chance", false, -0.1f, 300},
                 {"outside", true, 0.3f, 0},
                 {"outside by chance", false, 0.3f, 0}};
    size_t next = 0;
    int before = 0;
    float begun = 0;
    bool isPraised = false;
    UnitWords::praise = [&](PlayerController&, const std::string&) { isPraised = true; };
    ground.screen->play = [&] {
        PlayerController *bearer = unit(names::Player, archer), *foe = unit(names::Monster);
        // The last condition also protects `cases[next]` below, since the stage may run on after
        // the last case.
        if (!bearer || !foe || battleTime() < 1 || next == std::size(cases)) return;
        const Case& one = cases[next];
        // The check counts all health that the foe loses, so an ordinary blow of a hero would
        // spoil the expected damage.
        eachUnit(names::Player, [](PlayerController& hero) { hero.IgnoreAttackTarget = true; });
        // A `begun` of 0 means that the current case has not been set up yet. This part runs once
        // for each case, the rest runs in every frame.
        if (begun == 0) {
            // With 100000 health the foe outlives all the cases, so `unit` goes on returning the
            // same one.
            foe->characterInfo->HP = foe->characterInfo->HPMaximum = before = 100000;
            bearer->characterInfo->HP = bearer->characterInfo->HPMaximum;
            // The bomb lasts 0.1 seconds, so it has gone off well before the check 0.3 seconds
            // after the start.
            bearer->ActiveStatus(*foe, EffectType::Bomb, strength, 0.1f);
            if (one.isForFoe) sendTo(*bearer, foe->object());
            else if (one.isMoved) sendTo(*bearer, bearer->LandPosition());
            isPraised = false;
            begun = battleTime();
        }
        const float edge = burstReach(*bearer) + foe->move_radius();
        // The bearer may be walking, so the foe is put at the wanted distance again in every frame
        // until the bomb is gone. The distance runs between centres, which is why `edge` includes
        // the foe's own radius.
        if (bearer->Has(EffectType::Bomb))
            foe->transform().setPosition(bearer->LandPosition() + Vector3{edge + one.beyond, 0, 0});
        if (battleTime() < begun + 0.3f) return;
        EXPECT_EQ(before - foe->HP(), one.damage) << one.name;
        // Praise is due for an order that names the foe, not for one that names a place, although
        // both do 900 damage.
        EXPECT_EQ(isPraised, one.isForFoe) << one.name;
        next++;
        begun = 0;
        // Without this, the order of "brought to the foe" would still hold in the next case, "by
        // chance", and raise its damage.
        bearer->object().need<StandingOrder>().Forget();
    };
    ground.realHero(archer, 4, 20, 0);
    ground.runStage(20);
    EXPECT_EQ(next, std::size(cases));
}

// A hero with a bomb goes right up to the enemy, even if he usually shoots or heals. A friend who fights this enemy
// steps aside.
TEST_F(BroughtBomb, TakesItsBearerRightUpToTheFoe) {
    for (const int number : {archer, healer}) {
        // Both rounds need an untouched battle, so each one resets the world and builds a ground
        // of its own instead of using the one of the fixture.
        World::reset();
        BattleGround place(1, WORLD_TYPE::DUNGEON, 1, 6);
        Ref<PlayerController> goal;
        float begun = 0;
        bool isOver = false;
        place.screen->play = [&] {
            PlayerController *bearer = unit(names::Player, number), *friendly = unit(names::Player, knight);
            if (!bearer || !friendly || isOver || battleTime() < 2) return;
            // The monsters are healed in every frame, so that the goal can't die before the
            // distances are measured.
            eachUnit(names::Monster,
                     [](PlayerController& foe) { foe.characterInfo->HP = foe.characterInfo->HPMaximum; });
            // A healer with a bomb must go to the enemy, even if this friend needs a heal.
            friendly->characterInfo->HP = friendly->characterInfo->HPMaximum / 2;
            // The goal must be the monster that the knight is fighting, or he would have no reason
            // to step aside. While he has no such target, `goal` is set back to null and the next
            // frame tries again.
            if (!goal) {
                goal = unitOf(friendly->attackTarget.get());
                if (!goal || goal->object().tag() != names::Monster) return void(goal = nullptr);
                // The bomb lasts 4 seconds and the distances are measured after 3.5, while the
                // bearer still carries it.
                bearer->ActiveStatus(*goal, EffectType::Bomb, 1, 4);
                sendTo(std::vector{bearer}, goal->object());
                begun = battleTime();
            }
            if (battleTime() < begun + 3.5f) return;
            isOver = true;
            // The two radii are the distance at which the units touch, so a gap of up to 0.8 is
            // allowed.
            EXPECT_LT(far(*bearer, *goal), bearer->move_radius() + goal->move_radius() + 0.8f);
            EXPECT_GT(far(*bearer, *friendly), burstReach(*bearer) + friendly->move_radius());
        };
        for (int at = 0; const int hero : {healer, knight, archer}) place.realHero(hero, 4, 20, at++);
        place.runStage(20);
        EXPECT_TRUE(isOver) << number;
    }
}

// When the enemy is dead, the bearer of the bomb doesn't go on to the next enemy, since friends may fight there.
TEST_F(BroughtBomb, StaysWhereItsFoeHasFallen) {
    // The goal is kept here because `unit` skips the dead and would return another monster after
    // the fall.
    Ref<PlayerController> goal;
    float begun = 0;
    std::optional<Vector3> fell;
    bool isOver = false;
    ground.screen->play = [&] {
        PlayerController *bearer = unit(names::Player, archer), *foe = unit(names::Monster);
        if (!bearer || !foe || isOver || battleTime() < 2) return;
        if (begun == 0) {
            begun = battleTime();
            goal = *foe;
            bearer->ActiveStatus(*foe, EffectType::Bomb, 1, 5);
            sendTo(*bearer, foe->object());
        }
        eachUnit(names::Monster, [&](PlayerController& other) {
            if (other.IsDead()) return;
            // For 2 seconds all monsters stay at full health. Then the goal alone is held at 1, so
            // that the next blow kills it while the others live on as possible new targets.
            const bool falls = &other == goal.get() && battleTime() > begun + 2;
            other.characterInfo->HP = falls ? 1 : other.characterInfo->HPMaximum;
        });
        // Remembers where the bearer stood in the first frame after the death. Later frames must
        // not overwrite it, or the distance below would always be 0.
        if (!fell && goal && goal->IsDead()) fell = bearer->LandPosition();
        // The bomb lasts 5 seconds, so at 4.8 the bearer has had more than 2 seconds to walk off,
        // but has not exploded.
        if (battleTime() < begun + 4.8f) return;
        isOver = true;
        // `ASSERT_TRUE` leaves only this lambda, so `isOver` is set before it to keep the check
        // from running again in the next frame.
        ASSERT_TRUE(fell);
        EXPECT_LT(distance(*fell, bearer->LandPosition()), 0.7f);
    };
    ground.realHero(archer, 4, 20, 0);
    ground.runStage(20);
    EXPECT_TRUE(isOver);
}

} // namespace
} // namespace game
