// What a fight of the story leaves to its player: time to see a danger and to answer it.
#include <gtest/gtest.h>

#include "client/battle/LastHalf.h"
#include "client/battle/Skill.h"
#include "client/battle/StandingOrder.h"
#include "tests/client/battle/BattleGround.h"

namespace game {
namespace {

// A real stage; the test plays in each step of its fight.
struct StoryFight : testing::Test {
    static constexpr int knight = 1100, healer = 3100, archer = 11100;

    BattleGround ground{1, WORLD_TYPE::DUNGEON, 1, 6};

    void fight(float seconds, std::function<void()> play) {
        ground.screen->play = std::move(play);
        for (int place = 0; int number : {healer, knight, archer}) ground.realHero(number, 4, 20, place++);
        ground.runStage(seconds);
    }
    static PlayerController& hero(int number) {
        for (auto& object : Battle::Current()->Players())
            if (PlayerController* unit = unitOf(object.get()); unit && unit->characterInfo->No == number) return *unit;
        throw Error("He is not there");
    }
    static void strike(PlayerController& unit, int damage) {
        HitInfo hit(nullptr, &unit, damage);
        hit.IgnoreDefPoint = true;
        unit.object().send("OnHit", hit);
    }
};

TEST_F(StoryFight, TheLastHalfLastsLongEnoughToHelp) {
    float begun = -1, fell = -1;
    int blows = 0;
    fight(40, [&] {
        PlayerController& victim = hero(archer);
        if (fell >= 0 || battleTime() < 1) return;
        const int before = victim.HP();
        strike(victim, 10 * victim.characterInfo->HPMaximum);
        if (begun < 0) begun = battleTime();
        blows += victim.HP() < before;
        if (victim.IsDead()) fell = battleTime();
    });
    EXPECT_GE(fell - begun, 3.9f);
    EXPECT_LT(fell - begun, 5);
    EXPECT_GE(blows, 3);
}

TEST_F(StoryFight, ABlowThatCouldBeSeenFellsWhoIsWeak) {
    bool isDone = false;
    fight(30, [&] {
        if (std::exchange(isDone, true)) return;
        const SeenBlow seen;
        PlayerController& victim = hero(archer);
        for (const bool isStanding : {true, false}) {
            strike(victim, 10 * victim.characterInfo->HPMaximum);
            EXPECT_EQ(!victim.IsDead(), isStanding);
        }
    });
    EXPECT_TRUE(isDone);
}

TEST_F(StoryFight, ChosenHelpArrives) {
    bool isCalled = false, isHealed = false;
    fight(40, [&] {
        PlayerController &friendInNeed = hero(archer), &cook = hero(healer);
        if (isHealed || battleTime() < 1) return;
        if (!std::exchange(isCalled, true)) {
            friendInNeed.characterInfo->HP = 1;
            for (auto& skill : cook.skills)
                if (skill->Interaction == Skill::InteractionType::Character &&
                    skill->Target() == Skill::TargetType::Team) {
                    skill->ForceMaxSkillCost();
                    skill->SelectedSkillInteraction({&friendInNeed.object()});
                }
        }
        isHealed = friendInNeed.HP() > 1;
        if (!isHealed) strike(friendInNeed, 100000);
        ASSERT_FALSE(friendInNeed.IsDead());
    });
    EXPECT_TRUE(isHealed);
}

// The healer has the first place of the party, and the archer is told to stay somewhere else.
} // namespace
} // namespace game
