#include "client/battle/dangers/Sleeper.h"

#include <gtest/gtest.h>

#include "client/battle/Skill.h"
#include "client/battle/dangers/FixedSign.h"
#include "client/battle/signs/UnitSign.h"
#include "tests/client/battle/BattleGround.h"

namespace game {
namespace {

TEST(ASleeper, HasToBeBeatenOnlyIfItWasWoken) {
    for (const bool isStruck : {false, true}) {
        SCOPED_TRACE(isStruck);
        BattleGround ground(1, WORLD_TYPE::DUNGEON, 1, 7); // a sleeping monster in the last zone looks like a hill
        Battle::Zone = 2;
        std::vector<PlayerController*> heroes;
        for (int place = 0; place < 4; place++) heroes.push_back(&ground.realHero(1100, 6, 60, place));
        Ref<PlayerController> hill;
        ground.screen->play = [&] {
            for (Sleeper& sleeper : componentsOf<Sleeper>()) {
                hill = unitOf(&sleeper.object());
                if (isStruck && hill->IsSleep()) hill->object().send("OnHit", HitInfo(heroes[0], hill.get(), 1));
            }
        };
        ground.run(ground.begin(), 200);
        EXPECT_EQ(ground.screen->results, std::vector<int>{Battle::WIN});
        ASSERT_TRUE(hill);
        EXPECT_EQ(hill->IsDead(), isStruck);
        World::reset();
    }
}

// The open eye warns the player not to wake the sleeper.
TEST(ASleeper, OpensAnEyeWhenASkillIsCastBesideIt) {
    BattleGround ground;
    auto& hero = ground.realHero(1100, 6, 60, 0);
    auto& hill = ground.monster(900100, 60, 0);
    auto& sleeper = hill.object().add<Sleeper>();
    ground.run(ground.begin(true), 1);
    ASSERT_TRUE(hill.IsSleep());
    EXPECT_FALSE(sleeper.IsStirring());
    hero.skills.front()->castAt = battleTime();
    ground.run(*Battle::Current(), 0.1f);
    EXPECT_TRUE(sleeper.IsStirring());
    ground.run(*Battle::Current(), 3);
    EXPECT_FALSE(sleeper.IsStirring());
    EXPECT_TRUE(hill.IsSleep());
    World::reset();
}

// A monster with honey would wake the sleeper, so an icon tells the player to strike this monster first. Once the
// sleeper is awake, the icon would lead the player to the wrong monster.
TEST(ASleeper, HasToBeKeptFromHoneyOnlyWhileItSleeps) {
    BattleGround ground;
    ground.realHero(1100, 6, 60, 0);
    auto& hill = ground.monster(900100, 60, 0);
    auto& honey = ground.monster(900300, 60, 1);
    honey.object().add<FixedSign>().Read("icon.alarm:First:Wakes");
    hill.object().add<Sleeper>();
    ground.run(ground.begin(true), 1);
    EXPECT_FALSE(UnitSign::Of(honey).empty());
    hill.object().component<Sleeper>()->remove();
    ground.run(*Battle::Current(), 0.1f);
    EXPECT_TRUE(UnitSign::Of(honey).empty());
    World::reset();
}

// A sleeper who was struck by accident falls asleep again in the next step. Until then, the heroes must not attack him.
TEST(ASleeper, IsLeftAloneByHeroesWhoHaveNothingElseToDo) {
    BattleGround ground;
    auto& hero = ground.realHero(1100, 6, 60, 0);
    auto& librarian = ground.monster(900100, 60, 0);
    librarian.object().add<Sleeper>();
    ground.begin(true);
    EXPECT_FALSE(librarian.IsSleep()) << "he falls asleep in his next step";
    EXPECT_EQ(hero.FindNearestEnemy(), nullptr);
    librarian.object().component<Sleeper>()->remove();
    EXPECT_EQ(hero.FindNearestEnemy(), &librarian.object());
    World::reset();
}

// If the heroes waited until the last enemy wakes up, the game would seem to hang.
TEST(AFoeWhoWasPutToSleep, IsStruckWhenNobodyElseIsLeft) {
    BattleGround ground;
    auto& hero = ground.realHero(1100, 6, 60, 0);
    auto& near = ground.monster(900300, 60, 0);
    auto& far = ground.monster(900300, 60, 4);
    ground.run(ground.begin(true), 0.1f);
    near.ActiveStatus(hero, EffectType::Sleep, 1, 6);
    ASSERT_TRUE(near.IsSleep());
    EXPECT_EQ(hero.FindNearestEnemy(), &far.object());
    far.characterInfo->HP = 0;
    EXPECT_EQ(hero.FindNearestEnemy(), &near.object());
    ground.run(*Battle::Current(), 2);
    EXPECT_FALSE(near.IsSleep());
    World::reset();
}

} // namespace
} // namespace game
