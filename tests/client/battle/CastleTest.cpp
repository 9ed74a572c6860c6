/*
 * Plays out skills, statuses and objects that the player can answer by moving, touching or
 * helping: coins, a chase, a rolling barrel, a sheet, a light sleeper and a lantern. The skill
 * tests build a caster from a line of settings, cast at "near", move the units and count the hits
 * that their witnesses have noted. The others place their own units, begin the battle and then let
 * time pass in steps chosen just before and just after a limit. The order of these steps matters,
 * since hits, statuses and noise carry over from one part of a test to the next.
 */
#include "client/battle/dangers/LightSleeper.h"
#include "client/battle/dangers/Sleeper.h"
#include "client/battle/dangers/WatchedLantern.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/orders/StruckPlaces.h"
#include "client/battle/skills/Skill_Chase.h"
#include "client/battle/skills/Skill_Roll.h"
#include "client/battle/skills/Skill_Toll.h"
#include "client/battle/statuses/StatusKind.h"
#include "tests/client/battle/SkillCasts.h"

namespace game {
namespace {

// Gives the tests a name of their own. The caster, the units "near", "side" and "far" and their
// witnesses come from `SkillCasts`.
class Castle : public SkillCasts {};

TEST_F(Castle, TheTollIsOneCoinThenTwoThenThree) {
    auto& skill = caster<Skill_Toll>(
        "Skill_Toll AnimName=Skill01 Range=0 Interaction=None Radius=0.3 AmountBase=AttackPoint Amount=1 GlobalWake=2 "
        "GlobalAttackCount=1");
    // Adds up the hits of all three units, because a coin may fall on any of them. Witnesses keep
    // their hits, so the test compares the sum before and after a cast.
    auto struck = [&] {
        size_t sum = 0;
        for (const char* name : {"near", "side", "far"}) sum += witness(name).hits.size();
        return sum;
    };
    size_t before = 0;
    // The fourth cast is back at one coin. The skill itself keeps the count, so all casts must use
    // the same skill object.
    for (const size_t coins : {1u, 2u, 3u, 1u}) {
        cast(skill, "near", 4);
        EXPECT_EQ(struck() - before, coins);
        before = struck();
    }
    // This time the units leave before the coins land, so the sum must stay as it was.
    cast(skill, "near", 1);
    for (const char* name : {"near", "side", "far"}) // all leave the marked places
        unit(name).transform().setPosition(unit(name).LandPosition() + Vector3{0, 0, 3});
    pass(3);
    EXPECT_EQ(struck(), before);
}

TEST_F(Castle, WhoeverStandsInTwoCirclesPaysOnce) {
    auto& skill = caster<Skill_Toll>(
        "Skill_Toll AnimName=Skill01 Range=0 Interaction=None Radius=9 AmountBase=AttackPoint Amount=1 GlobalWake=2 "
        "GlobalAttackCount=1");
    // A radius of 9 makes the circles overlap. The casts throw one, two and three coins, so "near"
    // would have 1, 3 and 6 hits if every circle counted. With one hit for each cast it has 1, 2
    // and 3.
    for (const size_t casts : {1u, 2u, 3u}) {
        cast(skill, "near", 4);
        EXPECT_EQ(witness("near").hits.size(), casts);
    }
}

TEST_F(Castle, ATableIsSetWhereHeroesHaveGone) {
    auto& skill = caster<Skill_Chase>(
        "Skill_Chase AnimName=Skill01 Range=0 Interaction=None Radius=0.4 AmountBase=HPTargetMaximum Amount=0.3 "
        "GlobalWake=1 GlobalAttackCount=1 GlobalDelay=0 GlobalWait Places=2 Pause=2 DazedTime=5");
    // Moves all three units by the same distance, so that their places relative to each other stay
    // the same.
    const auto step = [&](float aside) {
        for (const char* name : {"near", "side", "far"})
            unit(name).transform().setPosition(unit(name).LandPosition() + Vector3{0, 0, aside});
    };
    cast(skill, "near", 0.5f);
    // The first place is already marked, so this step makes the first blow miss. The units then
    // stay where they are, and the second blow is aimed at their new place.
    step(2);
    pass(2.5f);
    EXPECT_EQ(seen(), ""); // the first blow has missed, and the second one has not fallen yet
    pass(2);
    EXPECT_NE(seen(), "");
    EXPECT_FALSE(unit("caster").IsGroggy());
    // The hits of the first cast are still on record, so the second cast is compared with this
    // number.
    const size_t before = witness("near").hits.size();
    cast(skill, "near", 0.5f);
    // Now the units dodge twice, once before each blow. If they stood still after this step, the
    // second blow would hit them, as it did above.
    step(-2);
    pass(2);
    step(2);
    pass(2);
    EXPECT_EQ(witness("near").hits.size(), before);
    EXPECT_TRUE(unit("caster").IsGroggy()); // a caster who has hit nobody is dazed
}

TEST_F(Castle, ABarrelRollsOverFriendAndFoe) {
    auto& skill = caster<Skill_Roll>(
        "Skill_Roll AnimName=Skill01 Range=0 Interaction=None Radius=0.3 AmountBase=AttackPoint Amount=1 GlobalWake=1 "
        "GlobalAttackCount=1 GlobalDelay=0");
    // The comrade stands in the path of the barrel, and "side" is moved 2 out of it. So the test
    // covers a friend who is hit and an enemy who is not.
    place("comrade", names::Player, {3, 0, 0});
    unit("side").transform().setPosition({3, 0, 2});
    World::frame(1.0 / 60);
    cast(skill, "near", 0.5f);
    EXPECT_EQ(seen(), "");
    const auto mark = markedPlaceOf(unit("far"));
    // Stops the test here if there is no marked place, since the next line reads the value of
    // `mark`.
    ASSERT_TRUE(mark.has_value());
    unit("far").transform().setPosition(mark->Outside(unit("far").LandPosition()));
    // Outside() must lead out of the barrel's whole path, not only out of one circle.
    EXPECT_FALSE(markedPlaceOf(unit("far")).has_value());
    pass(3);
    // One hit each, though the barrel takes a while to roll over a unit. The caster's own comrade
    // is not spared.
    EXPECT_EQ(witness("near").hits.size(), 1u);
    EXPECT_EQ(witness("comrade").hits.size(), 1u);
    for (const char* name : {"caster", "side", "far"}) EXPECT_TRUE(witness(name).hits.empty()) << name;
}

TEST_F(Castle, ATouchOnASheetCallsWhoeverIsNearest) {
    auto& covered = place("covered", names::Player, {0, 0, 0}, "FreedByHand");
    auto& near = place("near", names::Player, {0, 0, 3}, "FreedByHand");
    auto& far = place("far", names::Player, {0, 0, 5}, "FreedByHand");
    ground.begin(true);
    pass(0.1f);
    // This first touch shows that it is the sheet, and not the touch alone, that calls for help.
    covered.object().send("OnTouched");
    EXPECT_FALSE(near.object().component<StandingOrder>()); // the hero is not covered yet, so nobody has to help
    covered.ActiveStatus(nullptr, toEnum<EffectType>("Sheet"), 1, 5);
    covered.object().send("OnTouched");
    // Heroes get a `StandingOrder` only when it is needed, so the pointer may be null and is
    // checked before its time is read.
    const auto* order = near.object().component<StandingOrder>();
    EXPECT_TRUE(order && order->GivenAt() >= 0);
    // One helper is enough: "far" at a distance of 5 must not leave his fight when "near" is only
    // 3 away.
    EXPECT_FALSE(far.object().component<StandingOrder>());
}

TEST_F(Castle, AFriendPullsTheSheetOff) {
    const auto sheet = toEnum<EffectType>("Sheet");
    auto& covered = place("covered", names::Player, {0, 0, 0}, "FreedByHand");
    auto& helper = place("helper", names::Player, {0, 0, 2}, "FreedByHand");
    ground.begin(true);
    pass(0.1f);
    covered.ActiveStatus(nullptr, sheet, 1, 5);
    pass(1);
    // From a distance of 2 the helper does not reach the sheet, even after a whole second. From 1
    // he pulls it off within a tenth of a second.
    EXPECT_TRUE(covered.IsKeptFromSkills());
    helper.transform().setPosition({0, 0, 1});
    pass(0.1f);
    EXPECT_FALSE(covered.Has(sheet) || covered.IsKeptFromSkills());

    // The helper steps back first, so that only `RemoveActiveBuff` can have ended the second
    // sheet.
    helper.transform().setPosition({0, 0, 2});
    covered.ActiveStatus(nullptr, sheet, 1, 5);
    pass(1);
    covered.RemoveActiveBuff(false, 1); // a skill that removes one debuff must free the hero, too
    pass(0.1f);
    EXPECT_FALSE(covered.Has(sheet) || covered.IsKeptFromSkills());

    covered.ActiveStatus(nullptr, sheet, 1, 5);
    helper.ActiveStatus(nullptr, sheet, 1, 5);
    helper.transform().setPosition({0, 0, 1});
    pass(1);
    EXPECT_TRUE(covered.Has(sheet) && helper.Has(sheet)); // a hero under a sheet cannot free another one
    // Together with the second above this makes 5.2 seconds, so both sheets, which last 5, have
    // run out by themselves.
    pass(4.2f);
    EXPECT_FALSE(covered.IsKeptFromSkills() || helper.IsKeptFromSkills());
}

// Two new statuses without code of their own: `endsByFriend` and `endsByTouch` alone must make them end.
const EffectType DANCE = addMember<EffectType>("Dance"), TICKLE = addMember<EffectType>("Tickle");
// These rows must stay below `DANCE` and `TICKLE`, because objects at namespace scope in one file
// are initialized from top to bottom.
const StatusKinds freedByHand(
    {{.type = DANCE, .lasts = true, .stopsSkills = true, .control = 6, .motion = "Dance", .endsByFriend = true},
     {.type = TICKLE, .lasts = true, .endsByTouch = true, .forbidsSkills = true}});

TEST_F(Castle, ARowAloneSaysWhichHandEndsAStatus) {
    auto& hero = place("hero", names::Player, {0, 0, 0}, "FreedByHand");
    auto& helper = place("helper", names::Player, {0, 0, 4}, "FreedByHand");
    // Lets the helper act by himself. Nobody moves him in this test, so he has to walk to the
    // dancing hero on his own.
    helper.bTutorialControl = false;
    ground.begin(true);
    pass(0.1f);
    // Both statuses last 60 seconds and the test takes about 5, so neither can end just because
    // its time is up.
    for (const EffectType type : {DANCE, TICKLE}) hero.ActiveStatus(nullptr, type, 1, 60);
    pass(1);
    EXPECT_TRUE(hero.Has(DANCE) && hero.Has(TICKLE));
    hero.object().send("OnTouched");
    // The touch ends `TICKLE` at once, but `DANCE` has to wait until the friend arrives.
    EXPECT_TRUE(hero.Has(DANCE) && !hero.Has(TICKLE));
    pass(4);
    EXPECT_FALSE(hero.Has(DANCE) || hero.IsKeptFromSkills());
}

TEST_F(Castle, NoiseWakesTheLibrarian) {
    auto& skill = caster<Skill>("Skill_Attack AnimName=Skill01 Range=0 AmountBase=AttackPoint");
    for (int before = 0; before < 4; before++) cast(skill, "near", 1);
    Object& librarian = unit("far").object();
    librarian.add<Sleeper>();
    auto& ears = librarian.add<LightSleeper>();
    ears.Loud = 0.4f;
    ears.Fades = 0.1f;
    pass(1);
    EXPECT_EQ(ears.Noise(), 0); // skills that were cast before the librarian fell asleep don't count
    // The same skill is cast at two speeds. With 4 seconds for each cast the noise fades in
    // between and the librarian sleeps on. With 2 seconds it piles up past `Loud` and wakes him.
    for (int quietly = 0; quietly < 4; quietly++) cast(skill, "near", 4);
    EXPECT_TRUE(unit("far").IsSleep());
    for (int loudly = 0; loudly < 5; loudly++) cast(skill, "near", 2);
    EXPECT_FALSE(unit("far").IsSleep());
    pass(8);
    EXPECT_FALSE(unit("far").IsSleep()); // ears.Calms is 0, so the librarian stays awake

    ears.Calms = 0.25f;
    ears.Fine = 0.1f;
    const PlayerController& caster = *skill.Owner();
    // Taken before the cast, since the cast is what costs the caster health.
    const int health = caster.HP();
    EXPECT_EQ(ears.FineFor(caster), share(caster.characterInfo->HPMaximum, 0.1f));
    // The librarian is still awake, and now that `Fine` is set, a caster who makes noise pays a
    // tenth of his full health.
    cast(skill, "near", 3);
    EXPECT_FALSE(unit("far").IsSleep());
    EXPECT_EQ(caster.HP(), health - ears.FineFor(caster));
    // Two quiet seconds are enough now, because `Calms` is no longer 0. Before, 8 seconds were
    // not.
    pass(2);
    EXPECT_TRUE(unit("far").IsSleep());
}

TEST_F(Castle, SomebodyHasToStayWithTheLantern) {
    auto& hero = place("hero", names::Player, {0, 0, 0});
    auto& lantern = World::make("Lantern").add<WatchedLantern>();
    lantern.BurnsAlone = 4;
    lantern.Kindles = 0.2f; // seconds to light it by order of the player; without an order, it takes 1 second
    lantern.Dark = EffectType::Blind;
    ground.begin(true);
    // This is longer than `BurnsAlone`, so the flame is still full only because the hero stands
    // beside the lantern.
    pass(5);
    EXPECT_EQ(lantern.Flame(), 1);
    EXPECT_TRUE(hero.Has(EffectType::DamageAbsorb));
    // The hero has been protected for 5 seconds, but the protection must be one status that goes
    // on, not a new one added each time.
    EXPECT_EQ(std::ranges::count_if(hero.Status.GetStatusList(), &StatusEffectManager::Status::isActive), 1)
        << "its icon would count them";
    hero.transform().setPosition({0, 0, 3});
    // After 3 of the 4 seconds the lantern still burns, but its protection has already ended,
    // since that depends on the hero being near.
    pass(3);
    EXPECT_FALSE(lantern.IsOut() || hero.Has(EffectType::Blind) || hero.Has(EffectType::DamageAbsorb));
    pass(1.2f);
    EXPECT_TRUE(lantern.IsOut() && hero.Has(EffectType::Blind));
    hero.transform().setPosition({0, 0, 1});
    // Half a second would be enough with an order, which needs 0.2. The hero has none, so the
    // lantern must still be dark here, and is lit after the full second.
    pass(0.5f);
    EXPECT_TRUE(lantern.IsOut());
    pass(1.7f);
    EXPECT_FALSE(lantern.IsOut() || hero.Has(EffectType::Blind));
}

TEST_F(Castle, InTheDarkFoesAreLargerAndABossIsStartledByTheLight) {
    auto& hero = place("hero", names::Player, {0, 0, 0});
    auto& boss = place("boss", names::Monster, {5, 0, 0});
    auto& lantern = World::make("Lantern").add<WatchedLantern>();
    lantern.Dark = EffectType::Blind;
    lantern.Kindles = 0.3f;
    boss.Boss = true;
    ground.begin(true);
    // The usual size and attack are measured while the lantern burns, as the dark changes both.
    pass(0.5f);
    const float usual = boss.transform().scale().y;
    const int attack = boss.AttackPoint();
    lantern.PutOut();
    // The hero has to go away, or he would light the lantern again before the boss has grown.
    hero.transform().setPosition({-4, 0, 0});
    pass(2);
    EXPECT_GT(boss.transform().scale().y, 2 * usual);
    EXPECT_GT(boss.AttackPoint(), attack);
    hero.transform().setPosition({0, 0, 0}); // the hero comes back to the lantern
    pass(2);
    EXPECT_TRUE(boss.IsGroggy());
    // Size and attack must return to exactly the old values, so that going dark several times
    // can't make the boss larger and larger.
    EXPECT_FLOAT_EQ(boss.transform().scale().y, usual);
    EXPECT_EQ(boss.AttackPoint(), attack);
}

} // namespace
} // namespace game
