/*
 * Checks how units respond to what is done to them: touches, hits, new orders and the death of
 * whoever protects or holds them. Units are placed or taken from the ready-made cast, a status or
 * skill is started, and messages such as "OnHit" are sent directly instead of waiting for a real
 * blow. Many tests run one scene twice, with and without the deciding event, and use the loop's
 * flag as the expected result.
 */
#include "client/battle/blows/Debut.h"
#include "client/battle/dangers/FixedSign.h"
#include "client/battle/dangers/FreedByHand.h"
#include "client/battle/dangers/LetsGo.h"
#include "client/battle/dangers/SoapBubble.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/signs/UnitSign.h"
#include "client/battle/skills/Skill_AddStatus.h"
#include "tests/client/battle/SkillCasts.h"

namespace game {
namespace {

struct Answers : SkillCasts {
    static EffectType status(const char* name) { return toEnum<EffectType>(name); }
    // The giver matters for a status that ties its bearer to somebody: "Ticket" is given in the
    // name of "caster", who then holds the line.
    void give(const char* who, const char* what, float duration, const char* from = "near") {
        unit(who).ActiveStatus(&unit(from), status(what), 1, duration);
    }
    // Sets the hit points directly, so no hit and no attacker are involved.
    void kill(const char* who) { unit(who).characterInfo->HP = 0; }
};

TEST_F(Answers, ATouchedBubbleDropsTheHeroOntoHisFoes) {
    bearer("SoapBubble");
    unit("caster").object().add<FreedByHand>();
    // The touched case comes first, since the other fall costs hit points and the check for 1000
    // would fail afterwards.
    for (const bool isTouched : {true, false}) {
        give("caster", "Bubble", 5);
        pass(4);
        ASSERT_TRUE(isOverFoes(unit("caster")));
        EXPECT_FALSE(unit("caster").CanUseSkill());
        if (isTouched) unit("caster").object().send("OnTouched");
        // The bubble lasts 5 seconds. After 4.5 it can only be gone because of the touch; after
        // 5.5 it has ended by itself.
        pass(isTouched ? 0.5f : 1.5f);
        EXPECT_FALSE(isInBubble(unit("caster")));
        EXPECT_EQ(unit("caster").transform().position().y, 0);
        EXPECT_EQ(unit("near").Has(EffectType::Stun) || unit("side").Has(EffectType::Stun), isTouched);
        EXPECT_EQ(unit("caster").HP() == 1000, isTouched);
        // The stun from the first round must wear off, as the second expects none.
        pass(4);
    }
}

TEST_F(Answers, ThoseInLineStandBehindEachOtherAndAreAngryAfterwards) {
    bearer("WaitingLine");
    // "far" gets his ticket 3 seconds earlier, so he stands in front although he started farther
    // away.
    for (auto* name : {"far", "near"}) {
        unit(name).bTutorialControl = false;
        give(name, "Ticket", 60, "caster");
        pass(3);
    }
    const auto apart = [&](const char* name) {
        return distance(unit(name).LandPosition(), unit("caster").LandPosition());
    };
    EXPECT_LT(apart("far"), 1.5f);
    EXPECT_GT(apart("near"), apart("far") + 0.5f);
    kill("caster");
    pass(0.2f);
    for (auto* name : {"far", "near"}) EXPECT_TRUE(unit(name).Has(EffectType::AttackPointUp));
}

TEST_F(Answers, WhoeverHoldsHeroesLetsGoWhenSomebodyWhomThePlayerHasSentStrikesHim) {
    bearer("LetsGo");
    unit("near").bTutorialControl = false;
    // The round without an order comes first, because it needs the captive to be still held by a
    // unit to whom nobody was sent.
    for (const bool isSent : {false, true}) {
        give("far", "Ticket", 60, "caster");
        if (isSent) sendTo(unit("near"), unit("caster").object());
        unit("caster").object().send("OnHit", HitInfo(unit("near"), unit("caster"), 10));
        EXPECT_EQ(unit("far").Has(status("Ticket")), !isSent);
        EXPECT_EQ(unit("caster").IsGroggy(), isSent);
    }
}

TEST_F(Answers, WhoeverIsAboutToHoldAHeroDoesNotIfSomebodyIsSentToHim) {
    place("caster", names::Monster, {0, 0, 0},
          "Skill_Brew AnimName=Skill01 Interaction=None BrewTime=3 Status1_Type=DefPointDown");
    auto& hero = place("hero", names::Player, {1, 0, 0});
    PlayerController& goblin = unit("caster");
    goblin.object().add<LetsGo>();
    hero.bTutorialControl = false;
    ground.begin(true);
    for (const bool isSent : {false, true}) {
        cast(*goblin.object().component<Skill>(), "hero", 1);
        if (isSent) sendTo(hero, goblin.object());
        // The hit arrives while the skill still brews, before the status has reached the hero.
        goblin.object().send("OnHit", HitInfo(hero, goblin, 10));
        EXPECT_EQ(goblin.IsGroggy(), isSent);
        pass(6);
    }
}

// A hit only frees the boss's captive if the player has ordered this attack after the capture. Otherwise, the boss
// could hold nobody, since heroes strike him all the time.
TEST_F(Answers, ABossLetsGoOnlyAfterANewOrder) {
    bearer("LetsGo");
    PlayerController &hero = unit("near"), &boss = unit("caster");
    hero.bTutorialControl = false;
    boss.Boss = true;
    // Even a boss who is immune to stuns must become groggy when he is made to let go.
    boss.ImmuneFlags = static_cast<int>(ImmuneType::Stun);
    Skill& theft = boss.object().add<Skill_AddStatus>();
    theft.Status1_Type = status("Spoonless");
    theft.Status1_Rate = 1;
    boss.skills.emplace_back(theft);
    sendTo(hero, boss.object());
    pass(1);
    // Dates the capture one second after the first order, which is therefore too old to free
    // anybody.
    theft.castAt = battleTime();
    give("far", "Spoonless", 60, "caster");
    for (const bool isNew : {false, true}) {
        if (isNew) sendTo(hero, boss.object());
        boss.object().send("OnHit", HitInfo(hero, boss, 10));
        EXPECT_EQ(unit("far").Has(status("Spoonless")), !isNew);
        EXPECT_EQ(boss.IsGroggy(), isNew);
    }
}

TEST_F(Answers, WhoeverCameFromBehindNeedsNoSignOnceAFighterHasComeToMeetHim) {
    auto& goblin = place("goblin", names::Monster, {0, 0, 0});
    auto& hero = place("hero", names::Player, {1, 0, 0});
    goblin.object().add<FixedSign>().Read("icon.sword:First:Creeps");
    ground.begin(true);
    goblin.bTutorialControl = false;
    for (const auto job : {JOB_TYPE::Support, JOB_TYPE::Tanker}) {
        hero.characterInfo->Job = job;
        pass(10);
        // A fighter who supports others leaves the sign in place; a tank makes it disappear.
        EXPECT_EQ(UnitSign::Of(goblin).empty(), job == JOB_TYPE::Tanker);
    }
}

TEST_F(Answers, WhoeverIsCaughtCreepingUpLeavesHisVictim) {
    auto& goblin = place("goblin", names::Monster, {0, 0, 0});
    // Both heroes stand 1 away from the goblin, so distance gives him no reason to change his
    // target.
    auto &victim = place("victim", names::Player, {-1, 0, 0}), &hero = place("hero", names::Player, {1, 0, 0});
    victim.characterInfo->Job = JOB_TYPE::Support;
    goblin.object().add<FixedSign>().Read("icon.sword:First:Creeps");
    ground.begin(true);
    goblin.bTutorialControl = hero.bTutorialControl = false;
    goblin.OnAggro(&victim.object());
    pass(1);
    ASSERT_EQ(goblin.WantedTarget(), &victim.object());
    sendTo(hero, goblin.object());
    pass(3);
    EXPECT_EQ(goblin.WantedTarget(), &hero.object());
}

TEST_F(Answers, SpiltPepperMakesItsOwnSideSneeze) {
    Skill& brew = caster(
        "Skill_Brew Interaction=None AnimName=Skill01 TargetCount=0 Radius=0 Range=0 Status1_Type=Sneeze "
        "Status1_Duration=5 BrewTime=3 Backfires=2");
    for (const bool isSent : {false, true}) {
        cast(brew, "near", 1);
        unit("near").bTutorialControl = !isSent;
        if (isSent) sendTo(unit("near"), unit("caster").object());
        unit("caster").object().send("OnHit", HitInfo(unit("near"), unit("caster"), 10));
        EXPECT_EQ(unit("caster").IsGroggy(), isSent);
        EXPECT_EQ(unit("hurt").Has(status("Sneeze")), isSent);
        EXPECT_FALSE(unit("friend").Has(status("Sneeze"))); // too far away
        // Outlasts the brewing and the sneezing, 3 + 5 = 8 seconds, so that the next round starts
        // without either.
        pass(9);
    }
}

TEST_F(Answers, TheFirstPepperIsNotSpiltByWhoeverWasThereBefore) {
    Skill& brew = caster(
        "Skill_Brew Interaction=None AnimName=Skill01 TargetCount=0 Radius=0 Range=0 Status1_Type=Sneeze "
        "Status1_Duration=5 BrewTime=3");
    unit("caster").object().add<Debut>();
    unit("near").bTutorialControl = false;
    // This order is half a second older than the cast, so the first hit must not interrupt it.
    // Only the repeated order does.
    sendTo(unit("near"), unit("caster").object());
    pass(0.5f);
    cast(brew, "near", 1);
    for (const bool isSentAgain : {false, true}) {
        if (isSentAgain) sendTo(unit("near"), unit("caster").object());
        unit("caster").object().send("OnHit", HitInfo(unit("near"), unit("caster"), 10));
        EXPECT_EQ(unit("caster").IsGroggy(), isSentAgain);
    }
}

TEST_F(Answers, WhoeverReliedOnAShieldIsStartledWithoutIt) {
    bearer("EliteScript Type=Aura_Invincibility Radius=1 Startles=4 ExcludeSelf");
    pass(0.5f);
    // Without the shield at the start, its absence at the end would prove nothing.
    ASSERT_TRUE(unit("hurt").Has(EffectType::Invincibility));
    kill("caster");
    pass(0.2f);
    EXPECT_TRUE(unit("hurt").Has(EffectType::Stun));
    // "friend" was outside the aura's radius of 1, had nothing to lose and is not startled.
    EXPECT_FALSE(unit("hurt").Has(EffectType::Invincibility) || unit("friend").Has(EffectType::Stun));
}

TEST_F(Answers, AStoneStrikesWhoeverStandsThere) {
    Skill& skill = caster(
        "Skill_GlobalEnemy Range=0 Radius=2 TargetCount=0 AnimName=Skill01 GlobalAttackCount=1 Amount=1 StrikesFriends "
        "Interaction=None");
    cast(skill, "near", 2);
    EXPECT_FALSE(witness("near").hits.empty());
    ASSERT_FALSE(witness("hurt").hits.empty());
    // A friend is hit without an attacker being named.
    EXPECT_FALSE(witness("hurt").hits.front().Attacker);
}

} // namespace
} // namespace game
