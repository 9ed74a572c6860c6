#include "client/battle/blows/AI_Base.h"
#include "client/battle/blows/BlowStopping.h"
#include "client/battle/blows/HelpOnTheWay.h"
#include "client/battle/dangers/WatchedLantern.h"
#include "client/battle/orders/StandingOrder.h"
#include "client/battle/orders/StruckPlaces.h"
#include "client/battle/signs/UnitSign.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/skills/Skill_Attack.h"
#include "client/battle/skills/Skill_Brew.h"
#include "client/battle/skills/Skill_GlobalEnemy.h"
#include "client/battle/skills/Skill_Heal.h"
#include "client/battle/skills/Skill_LeapAttack.h"
#include "client/battle/skills/Skill_ProjectileHeal.h"
#include "client/battle/units/Trouble.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "tests/client/battle/SkillCasts.h"

namespace game {
namespace {

// One hero who may act, and two enemies who stand still.
struct Orders : SkillCasts {
    PlayerController& hero = place("hero", names::Player, {0, 0, 0});
    PlayerController& thrower = place("thrower", names::Monster, {2.2f, 0, 0},
                                      "Skill_GlobalEnemy AnimName=Skill01 Range=0 Radius=1 TargetCount=0 "
                                      "AmountBase=AttackPoint GlobalWake=3 GlobalAttackCount=1 CanBeSpoilt");
    PlayerController& other = place("other", names::Monster, {-4, 0, 2});
    Skill_GlobalEnemy& blow = *thrower.object().component<Skill_GlobalEnemy>();

    void SetUp() override {
        ground.begin(true);
        pass(0.1f);
        for (auto* unit : {&hero, &thrower, &other}) unit->characterInfo->HP = unit->characterInfo->HPMaximum = 100000;
        hero.characterInfo->AtkRange = 0.6f;
        hero.bTutorialControl = false;
    }
    void announceAt(Vector3 at) {
        Skill_Strikes::AttackInfo series;
        series.Position = at;
        series.StartTime = battleTime() + blow.GlobalWake;
        series.EffectTime = battleTime();
        blow.SetAttackInfo(series);
    }
    // Gives the hero a skill that stuns. Returns the skill, and a hit by this skill on the given enemy.
    std::pair<Skill&, HitInfo> bashAt(PlayerController& foe) {
        Skill& bash = hero.object().add<Skill_Attack>();
        bash.owner = hero;
        bash.Status1_Type = EffectType::Stun;
        hero.skills = {bash};
        HitInfo hit(hero, foe, 1);
        hit.bSkill = true;
        hit.ExtraParam = static_cast<int>(bash.id());
        return {bash, hit};
    }
    // Adds an enemy who freezes the hero after four seconds, and does nothing else.
    PlayerController& placeFreezer() {
        return placeCaster(
            "Skill_AddStatus Interaction=None AnimName= Cost=4 Range=0 Radius=0 TargetCount=0 "
            "Status1_Type=Frost");
    }
    PlayerController& placeCaster(const std::string& skill) {
        PlayerController& foe = place("foe", names::Monster, {5, 0, 0}, skill + "\n  AI_Base");
        pass(0.1f);
        foe.bTutorialControl = false;
        foe.IgnoreAttackTarget = true;
        return foe;
    }
    size_t hits(const char* who) { return witness(who).seen.size(); }
    bool isInside() { return isInStruckPlace(hero, hero.LandPosition()); }
};

TEST_F(Orders, OutOfACircleHoldUntilTheBlowHasFallen) {
    int praises = 0;
    UnitWords::praise = [&](PlayerController&, const std::string&) { praises++; };
    pass(1);
    announceAt({0, 0, 0});
    sendTo(hero, Vector3{-1.6f, 0, 0}); // a place inside the circle, but the hero must walk on until he is outside
    pass(1.5f);
    EXPECT_FALSE(isInside());
    hero.SetPushPower({12, 0, 0}, false); // pushes him back towards the circle
    pass(1.45f);
    EXPECT_FALSE(isInside());
    EXPECT_EQ(hits("hero"), 0u);
    const size_t before = hits("other");
    pass(1.5f);
    EXPECT_GT(hits("other"), before); // the hero fights on as soon as the blow has fallen
    EXPECT_EQ(praises, 1);
}

TEST_F(Orders, OutOfACircleEarnNoPraiseForWhoeverIsThrownOut) {
    int praises = 0;
    UnitWords::praise = [&](PlayerController&, const std::string&) { praises++; };
    struct {
        // `after`: seconds from the order until the hero is knocked down. `power`: strength of the knockback.
        float after, power;
        int praises;
    } falls[] = {{0.3f, 8, 0}, // the knockback throws the hero out of the circle
                 {0.3f, 0, 1}, // the hero stands up inside the circle, and runs out of it
                 {1.5f, 0, 1}}; // the hero had left the circle before the hit
    for (auto& [after, power, earned] : falls) {
        SCOPED_TRACE(after + power);
        praises = 0;
        hero.transform().setPosition({0, 0, 0});
        hero.SetState(hero.DoNextAI());
        pass(1);
        blow.castAt = battleTime();
        announceAt({0, 0, 0});
        sendTo(hero, Vector3{-1.6f, 0, 0});
        pass(after);
        EXPECT_EQ(isInside(), after < 1);
        HitInfo fall(other, hero, 1);
        fall.Type = HitInfo::DamageType::Crush;
        fall.Power = power;
        hero.object().send("OnHit", fall);
        pass(0.1f);
        ASSERT_TRUE(hero.CheckFallDown());
        pass(4 - after);
        EXPECT_EQ(praises, earned);
    }
}

TEST_F(Orders, OutOfACircleLeadOutOfAllOthersToo) {
    other.transform().setPosition({3, 0, 3});
    for (const Vector3 drop : {Vector3{-4, 0, 0.3f}, Vector3{-9, 0, 0}, Vector3{-2, 0, 0}, Vector3{-3, 0, 1}}) {
        hero.transform().setPosition({-4, 0, 0});
        hero.SetState(hero.DoNextAI());
        pass(0.2f);
        announceAt(hero.LandPosition());
        announceAt({-2, 0, 0});
        sendTo(hero, drop);
        pass(2.9f);
        EXPECT_FALSE(isInside()) << drop.x;
        pass(0.5f);
    }
}

TEST_F(Orders, EndBesideACircleThatHasAppearedAtTheirGoal) {
    other.characterInfo->HP = 0;
    pass(1);
    sendTo(hero, Vector3{-3, 0, 0});
    pass(0.2f);
    announceAt({-3, 0, 0});
    for (int i = 0; i < 28; i++) {
        pass(0.1f);
        EXPECT_FALSE(isInside()) << i;
    }
}

// The hero must cast a touched skill, even if he has to go into a circle where a blow is about to fall.
TEST_F(Orders, ATouchedSkillWaitsForNoCircle) {
    auto& bash = hero.object().add<Skill_Attack>();
    bash.owner = hero;
    bash.Range = 0.5f;
    hero.skills = {bash};
    for (const float from : {-2.0f, 0.0f}) { // where the hero stands: outside, or in the first of two circles
        SCOPED_TRACE(from);
        hero.transform().setPosition({from, 0, 0});
        hero.SetState(hero.DoNextAI());
        bash.ForceMaxSkillCost();
        announceAt({});
        announceAt(thrower.LandPosition());
        const float begun = battleTime();
        bash.SelectedSkillInteraction({&thrower.object()});
        pass(2.8f);
        EXPECT_GT(bash.castAt, begun);
        pass(2);
    }
}

TEST_F(Orders, WhoeverStandsInACircleGoesNoDeeperByHimself) {
    other.characterInfo->HP = 0;
    // The hero wants to attack an enemy on the other side of the circle.
    hero.transform().setPosition({-0.9f, 0, 0});
    hero.SetState(hero.DoNextAI());
    announceAt({0, 0, 0});
    for (int i = 0; i < 28; i++) {
        pass(0.1f);
        EXPECT_GT(hero.LandPosition().length(), 0.85f) << i;
    }
}

TEST_F(Orders, NobodyIsCrowdedIntoACircle) {
    pass(1);
    announceAt({0, 0, 0});
    sendTo(hero, Vector3{-2.4f, 0, 0});
    pass(1);
    place("friend", names::Player, {-2.9f, 0, 0}).ignore_obstacle = false; // pushes the hero back towards the circle
    for (int i = 0; i < 18; i++) {
        pass(0.1f);
        EXPECT_FALSE(isInside()) << i;
    }
}

// The hero must stay 0.2 m outside the circle of a blow. If he stands nearer already, he must not go any nearer.
TEST_F(Orders, NobodyIsCrowdedOntoTheRimOfACircle) {
    pass(1);
    announceAt({0, 0, 0});
    const float reach = blow.Radius + hero.move_radius();
    for (const float far : {0.1f, 0.5f}) { // metres from the hero to the circle
        hero.transform().setPosition({0, 0, reach + far});
        const Vector3 kept = keptOutside(hero, {0, 0, reach - 0.1f});
        EXPECT_GE(kept.length(), reach + std::min(far, 0.2f));
        EXPECT_FALSE(isInStruckPlace(hero, kept));
    }
}

struct LongSong : Skill_Heal {
    Routine SkillAction() override {
        inSkillAction = true;
        co_await owner->WaitForAISeconds(10);
    }
};
REGISTER(LongSong, Skill_Heal) {}

TEST_F(Orders, OutOfACircleInterruptASkillWhoseBlowIsFarOff) {
    auto& song = hero.object().add<LongSong>();
    song.owner = hero;
    hero.skills = {song};
    pass(1);
    announceAt({0, 0, 0});
    song.castAt = battleTime();
    hero.SetState(song.SkillAction());
    pass(0.1f);
    sendTo(hero, Vector3{-3, 0, 0});
    pass(0.4f);
    EXPECT_TRUE(song.inSkillAction) << "it may still strike";
    pass(2.3f);
    EXPECT_FALSE(isInside());
}

TEST_F(Orders, DoNotWaitForTheEndOfASkillThatHasStruck) {
    auto& song = hero.object().add<LongSong>();
    song.owner = hero;
    hero.skills = {song};
    pass(1);
    const auto goesAfter = [&](auto order) {
        song.hasStruck = false;
        song.castAt = battleTime();
        hero.SetState(song.SkillAction());
        pass(0.1f);
        order();
        pass(0.2f);
        EXPECT_TRUE(song.inSkillAction) << "it may still strike";
        song.hasStruck = true;
        pass(0.2f);
        return hero.bMoveState;
    };
    EXPECT_TRUE(goesAfter([&] { sendTo(hero, Vector3{-3, 0, 0}); }));
    EXPECT_TRUE(goesAfter([&] { sendTo(hero, other.object()); }));
}

TEST_F(Orders, WaitForASkillThatStrikesOn) {
    place("thief", names::Player, {2, 0, 3},
          "Skill_AttackHide AnimName=Skill01 AmountBase=AttackPoint Amount=1 AttackCount=3 AttackWakeTime=0.3 "
          "AttackInterval=0.2");
    place("witch", names::Player, {-2, 0, 3},
          "Skill_MagicTarget AnimName=Skill01 AmountBase=AttackPoint Amount=1 TargetCount=0 MagicWake=0.3");
    pass(1);
    for (const char* name : {"thief", "witch"}) {
        PlayerController& caster = unit(name);
        caster.bTutorialControl = false;
        Skill& skill = *caster.object().component<Skill>();
        skill.owner = caster;
        caster.skills = {skill};
        caster.SetState(skill.SkillAction());
        while (!skill.hasStruck) pass(0.02f);
        sendTo(caster, Vector3{0, 0, 4});
        pass(0.1f);
        EXPECT_TRUE(skill.inSkillAction) << name;
    }
}

TEST_F(Orders, NobodyIsPushedIntoACircleByPlainBlows) {
    thrower.transform().setPosition({-5, 0, 0});
    hero.transform().setPosition({-2.4f, 0, 0});
    pass(2);
    announceAt({0, 0, 0});
    hero.SetPushPower({5, 0, 0}, false);
    pass(0.5f);
    EXPECT_FALSE(isInside());
}

// A hero must never walk through a landmark, even if the player sends him to its middle.
TEST_F(Orders, LeadAroundALandmark) {
    constexpr Vector3 inn{0.5f, 0, 4.4f};
    constexpr float wide = 2;
    hero.moveManager->BlockInfos = {{.center = inn, .radius = wide}};
    other.characterInfo->HP = 0;
    thrower.transform().setPosition({3.5f, 0, 3.2f});
    hero.transform().setPosition({-2.8f, 0, 3.2f});
    const auto walk = [&] {
        for (int i = 0; i < 40; i++) {
            pass(0.1f);
            EXPECT_GE(distance(hero.LandPosition(), inn), wide - 0.01f) << i;
        }
    };
    sendTo(hero, thrower.object());
    walk();
    EXPECT_GT(hits("thrower"), 0u);
    sendTo(hero, inn);
    walk();
}

// The hero wants to attack, but must stay out of a circle where a blow is about to fall.
TEST_F(Orders, NobodyGoesIntoACircleOfHisOwnAccord) {
    struct Case {
        const char* name;
        Vector3 circle;
        float radius;
        bool strikesBefore; // the hero can attack the enemy from outside the circle
    };
    other.characterInfo->HP = 0;
    for (const Case& one : {Case{"around him", {4, 0, 0}, 1, true}, Case{"between", {1, 0, 0}, 1, true},
                            Case{"wide", {4, 0, 0}, 2.5f, false}}) {
        SCOPED_TRACE(one.name);
        thrower.transform().setPosition({4, 0, 0});
        hero.transform().setPosition({-2, 0, 0});
        hero.SetState(hero.DoNextAI());
        blow.Radius = one.radius;
        witness("thrower").seen.clear();
        announceAt(one.circle);
        for (int i = 0; i < 28; i++) {
            pass(0.1f);
            EXPECT_FALSE(isInside());
        }
        EXPECT_EQ(hits("thrower") > 0, one.strikesBefore);
        pass(3);
        EXPECT_GT(hits("thrower"), 0u);
        EXPECT_EQ(hits("hero"), 0u);
    }
}

TEST_F(Orders, WhoStandsInACircleStaysUnlessHeIsSentOntoItsMaker) {
    for (const bool isSent : {false, true}) {
        pass(1);
        witness("hero").seen.clear();
        announceAt(hero.LandPosition());
        if (isSent) sendTo(hero, thrower.object());
        pass(2.9f);
        const size_t struck = hits("thrower");
        EXPECT_EQ(isInside(), !isSent);
        pass(0.2f);
        EXPECT_EQ(hits("hero"), isSent ? 0u : 1u);
        EXPECT_GT(struck, 0u);
    }
}

TEST_F(Orders, AutoDoesNotLeapIntoACircleButThePlayerMay) {
    auto& leap = hero.object().add<Skill_LeapAttack>();
    leap.owner = hero;
    leap.Range = 5;
    thrower.transform().setPosition({4, 0, 0});
    hero.selectedTarget = thrower.object();
    announceAt({4, 0, 0});
    leap.ForceMaxSkillCost();
    leap.DoSkill(true);
    pass(0.2f);
    EXPECT_EQ(leap.castAt, 0);
    leap.SelectedSkillInteraction({&thrower.object()});
    pass(0.2f);
    EXPECT_GT(leap.castAt, 0);
    pass(3.5f);
    leap.castAt = 0;
    leap.ForceMaxSkillCost();
    leap.DoSkill(true);
    pass(0.2f);
    EXPECT_GT(leap.castAt, 0);
}

TEST_F(Orders, NobodyBringsABombToHisFriends) {
    PlayerController& bearer = place("bearer", names::Player, {4, 0, 0});
    pass(0.1f);
    ASSERT_TRUE(bearer.ActiveStatus(thrower, EffectType::Bomb, 100, 3));
    thrower.transform().setPosition({6, 0, 0});
    other.characterInfo->HP = 0;
    pass(2.9f);
    EXPECT_GT(distance(hero.LandPosition(), bearer.LandPosition()), 2.9f);
    pass(0.3f);
    EXPECT_EQ(hits("hero"), 0u);
}

// The player sends `bearer`, who has a bomb, towards the hero. The hero must get away before the bomb explodes.
TEST_F(Orders, FriendsMakeRoomForABombThatIsDraggedAway) {
    other.transform().setPosition({-3, 0, 0.5f});
    PlayerController& bearer = place("bearer", names::Player, {-1, 0, 0});
    bearer.bTutorialControl = false;
    hero.transform().setPosition({-3.5f, 0, 0});
    pass(0.5f);
    ASSERT_TRUE(bearer.ActiveStatus(thrower, EffectType::Bomb, 100, 3));
    pass(0.5f);
    sendTo(bearer, Vector3{-9, 0, 0});
    pass(2.4f);
    EXPECT_FALSE(isInside());
    pass(0.3f);
    EXPECT_EQ(hits("hero"), 0u);
}

TEST_F(Orders, FriendsStepIntoNoCircleToMakeRoom) {
    PlayerController& bearer = place("bearer", names::Player, {4, 0, 0});
    pass(0.1f);
    ASSERT_TRUE(bearer.ActiveStatus(thrower, EffectType::Bomb, 100, 3));
    const Vector3 burst{0.5f, 0, 0}, nearest = *besideBurst(hero, bearer, burst);
    announceAt(nearest);
    pass(0.1f);
    EXPECT_TRUE(isInStruckPlace(hero, nearest));
    EXPECT_FALSE(isInStruckPlace(hero, *besideBurst(hero, bearer, burst)));
}

// Another enemy is always nearer to the hero, but he must stay with the enemy to whom the player has sent him.
TEST_F(Orders, OntoAnEnemyOutlastWhateverHappensToTheHero) {
    other.transform().setPosition({-1, 0, 1});
    thrower.transform().setPosition({4, 0, 0});
    sendTo(hero, thrower.object());
    pass(3);
    EXPECT_EQ(hero.attackTarget.get(), &thrower.object());
    for (const auto spell : {EffectType::Stun, EffectType::Frost, EffectType::Fear, EffectType::AirHold}) {
        ASSERT_TRUE(hero.ActiveStatus(other, spell, 1, 1));
        pass(1);
        thrower.transform().setPosition(-thrower.LandPosition()); // the enemy whom the hero has to attack moves away
        other.transform().setPosition(hero.LandPosition() + Vector3{0, 0, 1});
        pass(6);
        EXPECT_EQ(hero.attackTarget.get(), &thrower.object()) << enumText(spell);
    }
    thrower.characterInfo->HP = 0;
    pass(3);
    EXPECT_EQ(hero.attackTarget.get(), &other.object());
}

TEST_F(Orders, ASkillIsCastAlsoIfSomethingStopsTheHeroOnHisWay) {
    auto& skill = hero.object().add<Skill_Attack>();
    skill.owner = hero;
    skill.Range = 1;
    thrower.transform().setPosition({6, 0, 0});
    other.characterInfo->HP = 0;
    for (const bool isAimed : {true, false}) {
        hero.transform().setPosition({});
        skill.castAt = 0;
        skill.ForceMaxSkillCost();
        if (isAimed) skill.SelectedSkillInteraction({&thrower.object()});
        else skill.DoSkill(false);
        pass(0.5f);
        hero.ActiveStatus(thrower, EffectType::Stun, 1, 1);
        pass(1);
        EXPECT_EQ(skill.castAt, 0);
        pass(2.5f);
        EXPECT_GT(skill.castAt, 0);
    }
}

// The player sends the hero past a friend who stands too close. The hero must not step away from the friend first.
TEST_F(Orders, GoBeforeTheWayOutOfACrowd) {
    place("friend", names::Player, {-0.5f, 0, 0}).ignore_obstacle = false;
    HitInfo fall(thrower, hero, 1);
    fall.Type = HitInfo::DamageType::Crush;
    hero.SetState(hero.Hit(fall));
    sendTo(hero, Vector3{-3, 0, 0});
    while (hero.StateName() == "Hit") pass(0.02f);
    const float before = hero.LandPosition().x;
    pass(0.5f);
    EXPECT_LT(hero.LandPosition().x, before - 0.3f);
}

// Heroes don't attack an enemy who has the status `AirHold`, unless the player sends them.
TEST_F(Orders, NobodyRunsAloneToAnEnemyWhomTheOthersLeaveAlone) {
    other.characterInfo->HP = 0;
    thrower.transform().setPosition({6, 0, 0});
    thrower.ActiveStatus(hero, EffectType::AirHold, 1, 9);
    hero.selectedTarget = thrower.object();
    pass(2);
    EXPECT_NEAR(hero.LandPosition().x, 0, 0.2f);
    sendTo(hero, thrower.object());
    pass(2);
    EXPECT_GT(hero.LandPosition().x, 1);
}

TEST_F(Orders, OntoAFoeWhoStillWalksInComeBeforeThoseWhoAreHere) {
    other.transform().setPosition({-14, 0, 0});
    other.SetState(other.FirstGoInside());
    pass(0.1f);
    ASSERT_TRUE(other.StateName() == "FirstGoInside");
    sendTo(hero, other.object());
    pass(1);
    EXPECT_LT(hero.LandPosition().x, -1);
    EXPECT_NE(hero.attackTarget.get(), &thrower.object());
}

// The hero cannot go to the target of his last skill now, so he must strike the enemy beside him.
TEST_F(Orders, WhoCannotGoOnStrikesWhomHeReaches) {
    for (const std::string_view reason :
         {"a blow is about to fall there", "others stand in his way", "he was sent here"}) {
        SCOPED_TRACE(reason);
        thrower.transform().setPosition({5, 0, 0});
        other.transform().setPosition(hero.LandPosition() + Vector3{-1.5f, 0, 0});
        hero.selectedTarget = thrower.object();
        blow.Radius = 3;
        if (reason.starts_with("a blow")) announceAt({5, 0, 0});
        hero.ManualDeltaPositionMode = reason.starts_with("others"); // true: the hero cannot move
        hero.SetStayMode(reason.starts_with("he was"));
        hero.SetState(hero.DoNextAI());
        const size_t before = hits("other");
        pass(2.5f);
        EXPECT_GT(hits("other"), before);
        pass(1);
    }
}

// If the hero turned to the weak enemy and back to the near one in each step, he would strike neither.
TEST_F(Orders, AHeroStrikesThoughAWeakFoeStandsBehindAnother) {
    thrower.transform().setPosition({2.4f, 0, 0});
    other.transform().setPosition({3.4f, 0, 0.3f});
    thrower.ignore_obstacle = other.ignore_obstacle = false;
    other.characterInfo->HP = other.characterInfo->HPMaximum / 5;
    pass(4);
    EXPECT_GT(hits("thrower") + hits("other"), 1u);
}

TEST_F(Orders, AHeroInACrowdStrikesOn) {
    for (const Vector3 at : {Vector3{0.8f, 0, 0.8f}, Vector3{0.8f, 0, -0.8f}})
        place("friend", names::Player, at).ignore_obstacle = false;
    thrower.transform().setPosition({2.4f, 0, 0});
    other.characterInfo->HP = 0;
    pass(1);
    const size_t before = hits("thrower");
    pass(5);
    EXPECT_GE(hits("thrower") - before, 4u);
}

TEST_F(Orders, AcrossACircleLeadOutOfItFirst) {
    blow.Radius = 2;
    announceAt({0, 0, 0});
    hero.transform().setPosition({-2.3f, 0, 0}); // the hero's body still reaches into the circle
    sendTo(hero, Vector3{4, 0, 0});
    for (int i = 0; i < 28; i++) {
        pass(0.1f);
        EXPECT_GT(hero.LandPosition().length(), 2.2f) << i;
        if (i > 8) EXPECT_FALSE(isInside()) << i;
    }
}

TEST_F(Orders, OutOfACircleLeadStraightOnIfThereIsTime) {
    blow.Radius = 1.6f;
    for (const bool isEarly : {true, false}) {
        hero.transform().setPosition({0, 0, 0.3f});
        announceAt({0, 0, 0});
        pass(isEarly ? 0.1f : 1.8f);
        sendTo(hero, Vector3{0, 0, -3});
        pass(isEarly ? 1.5f : 1.1f);
        EXPECT_EQ(hero.LandPosition().z < 0, isEarly);
        EXPECT_FALSE(isInside());
        pass(3);
    }
}

TEST_F(Orders, OutOfACircleEndWhereOthersMakeHimTurnBack) {
    blow.Radius = 1.6f;
    hero.transform().setPosition({0.8f, 0, 0});
    announceAt({0, 0, 0});
    sendTo(hero, Vector3{4.5f, 0, 0});
    for (int i = 0; i < 20 && hero.LandPosition().x < 2; i++) pass(0.1f);
    ASSERT_LT(hero.LandPosition().x, 2.6f);
    const Vector3 astray{0, 0, -3.2f}; // as if the hero had gone round other units
    hero.transform().setPosition(astray);
    pass(0.6f);
    EXPECT_LT(distance(hero.LandPosition(), astray), 0.4f);
}

TEST_F(Orders, OutOfACircleEndBesideItIfTheyWouldLeadAllAroundIt) {
    blow.Radius = 1.6f;
    hero.transform().setPosition({0.6f, 0, 0.6f});
    announceAt({0, 0, 0});
    sendTo(hero, Vector3{-1, 0, -2.4f});
    float way = 0;
    for (int i = 0; i < 28; i++) {
        const Vector3 before = hero.LandPosition();
        pass(0.1f);
        way += distance(before, hero.LandPosition());
    }
    EXPECT_FALSE(isInside());
    EXPECT_LT(way, 4);
}

// The hero must attack again as soon as the blow has fallen, even if he has not reached the place to which he was sent.
TEST_F(Orders, OutOfACircleEndWithItsBlowAlsoOnTheWay) {
    blow.Radius = 2;
    blow.GlobalWake = 1.5f;
    other.characterInfo->HP = 0;
    hero.transform().setPosition({-2, 0, 0});
    announceAt({0, 0, 0});
    sendTo(hero, Vector3{4, 0, 3});
    pass(1.6f);
    const size_t before = hits("thrower");
    pass(2);
    EXPECT_GT(hits("thrower"), before);
}

TEST_F(Orders, ToAFoeLeadOutOfACircleThoughHeFallsMeanwhile) {
    announceAt({0, 0, 0});
    sendTo(hero, other.object());
    pass(0.3f);
    other.characterInfo->HP = 0;
    thrower.transform().setPosition({0, 0, -1.5f}); // the hero must not stay in the circle to attack this enemy
    pass(2.4f);
    EXPECT_FALSE(isInside());
}

TEST_F(Orders, OutOfACircleEndWithItsBlowAlsoForTheBadlyHurt) {
    hero.characterInfo->HP = hero.characterInfo->HPMaximum / 10;
    other.characterInfo->HP = 0;
    announceAt({0, 0, 0});
    sendTo(hero, Vector3{-2.5f, 0, 0});
    pass(3);
    const size_t before = hits("thrower");
    pass(3);
    EXPECT_GT(hits("thrower"), before);
}

TEST_F(Orders, HealersDoNotWaitForAFriendWhoIsOutOfSight) {
    PlayerController& healer = place("healer", names::Player, {-1, 0, -2});
    healer.characterInfo->Job = JOB_TYPE::Healer;
    healer.characterInfo->AtkRange = 6;
    healer.bTutorialControl = false;
    hero.characterInfo->HP /= 2;
    hero.OnInvisible(5);
    pass(4);
    EXPECT_GT(hits("other") + hits("thrower"), 1u);
}

TEST_F(Orders, NobodyLeavesTheEdgeOfTheGroundByItself) {
    for (int turn = 0; turn < 360; turn++) {
        hero.LimitMove(Quaternion::euler(0, static_cast<float>(turn), 0) * Vector3{0, 0, 9});
        EXPECT_TRUE(hero.InGround()) << turn;
    }
}

TEST_F(Orders, ToALanternLastThoughFoesPushTheHeroAway) {
    Object& place = World::make("Lantern");
    place.transform().setPosition({-2, 0.5f, 0});
    const auto& lantern = place.add<WatchedLantern>();
    sendTo(hero, Vector3{-2, 0, -1.5f}); // 0.4 m outside the lantern's ring: near enough to guard the lantern
    pass(2);
    ASSERT_TRUE(lantern.IsWatched());
    other.transform().setPosition(hero.LandPosition() + Vector3{-0.6f, 0, 0});
    other.ignore_obstacle = false;
    pass(1.5f);
    EXPECT_TRUE(lantern.IsWatched()) << "he doesn't make room";
    hero.SetPushPower({12, 0, 0}, false);
    pass(0.3f);
    EXPECT_FALSE(lantern.IsWatched());
    pass(3);
    EXPECT_TRUE(lantern.IsWatched());
}

TEST_F(Orders, ToALanternOutlastTheDangerInWhichTheyWereGiven) {
    Object& place = World::make("Lantern");
    place.transform().setPosition({-2.5f, 0, 0});
    const auto& lantern = place.add<WatchedLantern>();
    for (const bool isHurt : {false, true}) {
        SCOPED_TRACE(isHurt);
        hero.transform().setPosition({});
        if (isHurt) hero.characterInfo->HP = hero.characterInfo->HPMaximum / 10;
        else announceAt({});
        sendTo(hero, lantern.Foot());
        pass(9);
        EXPECT_TRUE(isLampKeeper(hero));
        EXPECT_TRUE(lantern.IsWatched());
    }
}

TEST_F(Orders, ToALanternEndWhenAFoePutsItOut) {
    hero.StartPosition = {3, 0, 0};
    Object& place = World::make("Lantern");
    auto& lantern = place.add<WatchedLantern>();
    const auto isKeptAfterAnOrder = [&] {
        sendTo(hero, lantern.Foot());
        pass(3);
        return lantern.IsWatched() && !lantern.IsOut();
    };
    ASSERT_TRUE(isKeptAfterAnOrder());
    lantern.PutOut();
    pass(4);
    EXPECT_FALSE(lantern.IsWatched()) << "he must not come back by himself";
    EXPECT_TRUE(lantern.IsOut());
    EXPECT_TRUE(isKeptAfterAnOrder());
}

TEST_F(Orders, AllHealsGoToTheOneWhoIsWorstOff) {
    PlayerController &weak = place("weak", names::Player, {-3, 0, 0}),
                     &weaker = place("weaker", names::Player, {-3, 0, 2});
    pass(0.1f);
    weak.characterInfo->HP = weak.characterInfo->HPMaximum / 4;
    weaker.characterInfo->HP = weaker.characterInfo->HPMaximum / 5;
    auto& soup = hero.object().add<Skill_Heal>();
    auto& balm = hero.object().add<Skill_ProjectileHeal>();
    hero.selectedTarget = weak.object(); // the hero's last target, who must not be preferred
    for (const bool isCursed : {false, true}) {
        if (isCursed) weaker.ActiveStatus(thrower, EffectType::NotHeal, 1, 9);
        for (Skill* heal : {static_cast<Skill*>(&soup), static_cast<Skill*>(&balm)}) {
            heal->owner = hero;
            heal->Amount = 1;
            EXPECT_TRUE(heal->AutoSelect());
            EXPECT_EQ(heal->target.get(), isCursed ? &weak : &weaker) << "no heal reaches the other";
        }
        EXPECT_EQ(worstOff({&hero, &weak, &weaker}), &weaker);
    }
}

TEST_F(Orders, AutoKeepsSoupForTheHurt) {
    PlayerPrefsScript::SetInt(StoredKeys::AutoSkill(WORLD_TYPE::DUNGEON), 1);
    auto& soup = hero.object().add<Skill_Heal>();
    soup.owner = hero;
    soup.Interaction = Skill::InteractionType::None;
    soup.AmountBase = Skill::AmountBaseType::AttackPoint;
    soup.Status1_Type = EffectType::RemoveDebuff;
    hero.skills = {soup};
    const auto isCast = [&] {
        soup.ForceMaxSkillCost();
        const float before = soup.castAt;
        pass(0.5f);
        return soup.castAt > before;
    };
    EXPECT_FALSE(isCast());
    hero.characterInfo->HP /= 2;
    EXPECT_TRUE(isCast());
}

TEST_F(Orders, TheBadlyHurtRestWhereTheyAreSent) {
    hero.characterInfo->HP = hero.characterInfo->HPMaximum / 10;
    sendTo(hero, Vector3{-2, 0, -1});
    pass(6);
    EXPECT_NEAR(hero.LandPosition().x, -2, 0.2f);
    hero.characterInfo->HP = hero.characterInfo->HPMaximum;
    const size_t before = hits("other") + hits("thrower");
    pass(4);
    EXPECT_GT(hits("other") + hits("thrower"), before);
}

TEST_F(Orders, LeadAllTheWayAlsoIfHeIsHealedMeanwhile) {
    const Vector3 goal{-3, 0, -1};
    hero.characterInfo->HP = hero.characterInfo->HPMaximum / 10;
    sendTo(hero, goal);
    pass(0.2f);
    hero.characterInfo->HP = hero.characterInfo->HPMaximum;
    for (int i = 0; i < 40 && distance(hero.LandPosition(), goal) > 0.3f; i++) pass(0.1f);
    EXPECT_LE(distance(hero.LandPosition(), goal), 0.3f);
}

TEST_F(Orders, OutOfACircleDoNotLeadAmongTheThingsBehindTheGround) {
    announceAt({0, 0, 2});
    hero.transform().setPosition({0, 0, 2});
    const Vector3 place = outOfStruckPlace(hero, {0, 0, 3.5f});
    EXPECT_FALSE(isInStruckPlace(hero, place));
    EXPECT_LE(place.z, 3);
}

// ---- Announced blows ----

TEST_F(Orders, WhatStopsAnEnemySpoilsTheBlowThatHeAnnounces) {
    // Each announced blow needs an icon over the enemy, or the player wouldn't know whom to stop.
    const auto signs = [&] {
        EXPECT_EQ(UnitSign::Of(thrower).size(), blow.Series().size());
        return blow.Series().size();
    };
    HitInfo fall(hero, thrower, 1);
    fall.Type = HitInfo::DamageType::Crush;
    for (const bool isStun : {true, false}) {
        announceAt({0, 0, 0});
        if (isStun) thrower.ActiveStatus(hero, EffectType::Stun, 1, 1);
        else thrower.object().send("OnHit", fall);
        pass(0.1f);
        EXPECT_EQ(signs(), 0u);
        pass(3);
    }
    thrower.BecomeImmune(ImmuneType::Stun);
    announceAt({0, 0, 0});
    thrower.ActiveStatus(hero, EffectType::Stun, 1, 1);
    EXPECT_EQ(signs(), 1u);
}

// A ring over the enemy fills until he casts his skill. If he is stopped, the ring begins anew.
TEST_F(Orders, WhoeverIsStoppedBeforeHisBlowBeginsAnew) {
    PlayerController& foe = placeFreezer();
    const auto untilFrozen = [&] {
        float passed = 0;
        for (hero.Status.Clear(), pass(0.1f); !hero.IsFrozen() && passed < 20; passed += 0.1f) pass(0.1f);
        return passed;
    };
    EXPECT_NEAR(untilFrozen(), 4, 0.5f);
    for (const bool isImmune : {false, true}) {
        if (isImmune) foe.BecomeImmune(ImmuneType::Stun);
        pass(2.5f);
        ASSERT_EQ(UnitSign::Of(foe).size(), 1u);
        foe.ActiveStatus(hero, EffectType::Stun, 1, 1);
        EXPECT_EQ(UnitSign::Of(foe).size(), isImmune ? 1u : 0u);
        EXPECT_NEAR(untilFrozen(), isImmune ? 1.5f : 4, 0.7f);
    }
}

// The first cast of this pattern comes after 3 seconds, the second one 12 seconds later. If the player stops the first
// cast, the monster must not repeat it, but go on with the second one.
TEST_F(Orders, AStoppedBlowOfAPatternGivesWayToTheNextOne) {
    PlayerController& foe = placeFreezer();
    auto& step = foe.object().component<AI_Base>()->Sequence.emplace_back();
    step.ConditionValue = 1;
    step.Skills = {0, 0};
    step.CoolTimes = {3, 12};
    step.AggroTypes = {AI_Base::AggroType::None, AI_Base::AggroType::None};
    pass(2.5f);
    ASSERT_TRUE(announcesBlow(foe));
    foe.ActiveStatus(hero, EffectType::Stun, 1, 1);
    float passed = 0;
    for (; !hero.IsFrozen() && passed < 20; passed += 0.1f) pass(0.1f);
    EXPECT_NEAR(passed, 12, 1);
}

TEST_F(Orders, EachOfTwoBlowsOfAFoeHasItsOwnClock) {
    PlayerController& foe = placeFreezer();
    auto& stone = foe.object().add<Skill_GlobalEnemy>();
    stone.owner = foe;
    stone.CanBeSpoilt = true;
    Skill_Strikes::AttackInfo series;
    series.StartTime = battleTime() + 9;
    stone.SetAttackInfo(series);
    pass(3);
    const auto signs = UnitSign::Of(foe);
    ASSERT_EQ(signs.size(), 2u);
    const bool isStoneFirst = signs[0].icon == "icon.blow";
    EXPECT_NEAR(signs[isStoneFirst ? 0 : 1].seconds.value_or(0), 6, 0.2f);
    EXPECT_NEAR(signs[isStoneFirst ? 1 : 0].seconds.value_or(0), 1, 0.3f);
}

TEST_F(Orders, NothingStopsACertainBlowOnceItsSignIsSeen) {
    PlayerController& foe = placeFreezer();
    foe.object().component<Skill>()->Certain = true;
    const auto stun = [&] { return foe.ActiveStatus(hero, EffectType::Stun, 1, 0.5f); };
    EXPECT_TRUE(stun()) << "it has not announced anything yet";
    pass(3);
    ASSERT_EQ(UnitSign::Of(foe).size(), 1u);
    EXPECT_FALSE(stun());
    EXPECT_TRUE(foe.IsImmune(ImmuneType::Knockback));
    pass(1.5f);
    EXPECT_TRUE(hero.IsFrozen());
    EXPECT_TRUE(stun());
}

TEST_F(Orders, AnAnswerOnItsWayComesBeforeTheBlow) {
    PlayerController& foe = placeFreezer();
    auto& bash = hero.object().add<Skill_Attack>();
    bash.owner = hero;
    bash.target = foe;
    bash.Status1_Type = EffectType::Stun;
    pass(3.5f);
    giveTimeToCast(bash);
    pass(3);
    EXPECT_FALSE(hero.IsFrozen());
    EXPECT_TRUE(UnitSign::Of(foe).at(0).isBeingStopped);
    bash.castAt = battleTime();
    EXPECT_FALSE(UnitSign::Of(foe).at(0).isBeingStopped) << "something has interrupted it";
    pass(4);
    EXPECT_TRUE(hero.IsFrozen()) << "the answer never came";
}

TEST_F(Orders, AnAnswerOnItsWayKeepsNobodyWaitingOutsideOfTheStory) {
    ground.entry.world = WORLD_TYPE::EXAM;
    PlayerController& foe = placeFreezer();
    auto [bash, hit] = bashAt(foe);
    bash.target = foe;
    pass(3);
    giveTimeToCast(bash);
    EXPECT_TRUE(UnitSign::Of(foe).at(0).isBeingStopped);
    pass(1.5f);
    EXPECT_TRUE(hero.IsFrozen());
    hero.object().send("OnHit", HitInfo(foe, hero, 1000000));
    EXPECT_TRUE(hero.IsDead());
}

TEST_F(Orders, NobodyJumpsOutOfSightWhileAnAnswerIsOnItsWay) {
    PlayerController& foe =
        placeCaster("Skill_Flop Interaction=None AnimName= Cost=1 Range=0 Radius=0.3 TargetCount=0 GlobalWake=2");
    auto& bash = hero.object().add<Skill_Attack>();
    bash.owner = hero;
    bash.target = foe;
    bash.Status1_Type = EffectType::Stun;
    giveTimeToCast(bash);
    pass(4);
    EXPECT_FALSE(foe.IsInvisible());
    pass(4);
    EXPECT_TRUE(foe.IsInvisible()) << "the answer never came";
}

TEST_F(Orders, ABlowWaitsWhileThePlayerChoosesWhoIsToStopIt) {
    PlayerController& foe = placeFreezer();
    auto& bash = hero.object().add<Skill_Attack>();
    bash.owner = hero;
    bash.Status1_Type = EffectType::Stun;
    hero.skills = {bash};
    hero.hud = ground.screen;
    pass(3.5f);
    ASSERT_TRUE(UnitSign::Of(foe).at(0).canBeStopped);
    ground.screen->caster = hero.object();
    giveTimeToAim(bash);
    pass(3);
    EXPECT_FALSE(hero.IsFrozen());
    ground.screen->caster = nullptr; // the player cancels the choice
    pass(0.5f);
    EXPECT_TRUE(hero.IsFrozen());
}

TEST_F(Orders, ABlowComesThoughTheBossStillWaits) {
    PlayerController& boss = place("boss", names::Monster, {5, 0, 3}, "AI_Base");
    boss.Boss = true;
    auto& pattern = *boss.object().component<AI_Base>();
    pattern.Sequence.emplace_back().ConditionValue = 0.5f; // the boss waits until he has lost half of his health
    boss.bTutorialControl = false;
    placeFreezer();
    pass(8);
    EXPECT_TRUE(hero.IsFrozen());
}

TEST_F(Orders, ABlowWaitsForOneAnswerThoughThePlayerTakesBackAnotherOne) {
    PlayerController& foe = placeFreezer();
    Skill* answers[2];
    for (Skill*& answer : answers) {
        answer = &hero.object().add<Skill_Attack>();
        answer->owner = hero;
        answer->Status1_Type = EffectType::Stun;
    }
    hero.skills = {*answers[0], *answers[1]};
    hero.hud = ground.screen;
    pass(3.5f);
    answers[0]->target = foe;
    giveTimeToCast(*answers[0]);
    giveTimeToAim(*answers[1]); // ends at once, as if the player had cancelled the aiming
    pass(3);
    EXPECT_FALSE(hero.IsFrozen());
    pass(4);
    EXPECT_TRUE(hero.IsFrozen());
}

TEST_F(Orders, ABlowComesWhenSomebodyCanStopItButDoesNotWaitForEver) {
    auto& bash = hero.object().add<Skill_Attack>();
    bash.owner = hero;
    bash.Status1_Type = EffectType::Stun;
    hero.skills = {bash};
    for (const float left : {4.0f, 20.0f}) { // seconds until the hero's skill is ready
        hero.Status.Clear();
        PlayerController& foe = placeFreezer();
        bash.Cost = left;
        bash.skillTime = 0;
        float signAt = 0, frozenAt = 0;
        bool hadHand = false;
        for (float passed = 0; frozenAt == 0 && passed < 15; passed += 0.1f) {
            const auto signs = UnitSign::Of(foe);
            if (signAt == 0 && !signs.empty()) signAt = passed;
            hadHand |= !signs.empty() && signs.front().canBeStopped;
            if (hero.IsFrozen()) frozenAt = passed;
            pass(0.1f);
        }
        EXPECT_EQ(hadHand, left < 10);
        EXPECT_NEAR(signAt, left < 10 ? 3.5f : 1.5f, 0.4f);
        EXPECT_GE(frozenAt - signAt, 1.9f);
        foe.object().destroy();
    }
}

TEST_F(Orders, ASkillStaysReadyWhenItsTargetHasVanished) {
    auto& bash = hero.object().add<Skill_Attack>();
    bash.owner = hero;
    bash.Range = 0;
    hero.skills = {bash};
    pass(0.1f);
    for (const bool isSwinging : {false, true}) { // whether the hero has begun to strike when his target vanishes
        bash.ForceMaxSkillCost();
        if (!isSwinging) other.OnInvisible(3);
        bash.SelectedSkillInteraction({&other.object()});
        if (isSwinging) {
            bash.SkillPlay();
            other.OnInvisible(3);
            bash.OnSkillAttack(0);
        }
        pass(0.2f);
        EXPECT_TRUE(bash.EnoughCost());
        pass(4);
    }
}

TEST_F(Orders, ASkillOfThePlayerStaysReadyIfItIsInterruptedBeforeItStrikes) {
    auto& bash = hero.object().add<Skill_Attack>();
    bash.owner = hero;
    bash.Cost = 8;
    for (const auto& [isAuto, hasStruck] : {std::pair(false, false), std::pair(true, false), std::pair(false, true)}) {
        bash.skillTime = 0;
        bash.inSkillAction = true;
        bash.castByAuto = isAuto;
        bash.hasStruck = hasStruck;
        hero.object().send("OnSkillCancel");
        EXPECT_EQ(bash.EnoughCost(), !isAuto && !hasStruck);
    }
}

// A stun of the caster doesn't stop strikes that have begun to fall. So the skill counts as cast, and has to be charged
// again.
TEST_F(Orders, StrikesThatHaveBegunToFallArePaidFor) {
    place("witch", names::Player, {-2, 0, 3},
          "Skill_MagicTarget AnimName=Skill01 Cost=8 AmountBase=AttackPoint Amount=1 TargetCount=0 Radius=0");
    pass(1);
    PlayerController& witch = unit("witch");
    Skill& hail = *witch.object().component<Skill>();
    hail.skillTime = 0;
    witch.SetState(hail.SkillAction());
    pass(0.1f);
    witch.object().send("OnSkillCancel");
    EXPECT_FALSE(hail.EnoughCost());
    pass(5);
    EXPECT_GT(hits("thrower") + hits("other"), 0u);
}

// Counts how often the screen says that a blow was stopped.
struct StopCounter : BattleDisplay {
    void OnSkillCancel(PlayerController&) override { stops++; }
    int stops = 0;
};

TEST_F(Orders, AreNotToldOfAStoppedBlowThatHasReachedThem) {
    PlayerController& foe = place("foe", names::Monster, {5, 0, 0},
                                  "Skill_AddStatus Interaction=None AnimName=Skill01 Cost=2 Range=0 Radius=0 "
                                  "TargetCount=0 Status1_Type=Frost\n  AI_Base");
    auto& screen = World::make("Counter").add<StopCounter>();
    pass(0.1f);
    foe.hud = screen;
    foe.bTutorialControl = false;
    auto& blow = *foe.object().component<Skill>();
    auto [bash, hit] = bashAt(foe);
    int words = 0;
    UnitWords::say = [&](PlayerController&, const std::string&) { words++; };
    for (const bool hasStruck : {true, false}) {
        for (float passed = 0; !(blow.inSkillAction && blow.hasStruck == hasStruck) && passed < 20; passed += 0.02f)
            pass(0.02f);
        ASSERT_TRUE(blow.inSkillAction);
        screen.stops = words = 0;
        bash.castAt = blow.castAt + 0.1f;
        foe.object().send("OnHit", hit);
        EXPECT_EQ(words, hasStruck ? 1 : 0) << "it came too late";
        foe.ActiveStatus(hero, EffectType::Stun, 1, 1);
        EXPECT_EQ(screen.stops, hasStruck ? 0 : 1);
    }
}

TEST_F(Orders, ASkillOfThePlayerStopsABlowWithoutLuck) {
    PlayerController& foe = place("foe", names::Monster, {5, 0, 0},
                                  "Skill_AddStatus Interaction=None AnimName= Cost=4 Range=0 Radius=0 TargetCount=0 "
                                  "Status1_Type=Frost\n  AI_Base");
    pass(0.1f);
    foe.bTutorialControl = false;
    auto [bash, hit] = bashAt(foe);
    bash.Status1_Rate = 0;
    pass(2.5f);
    for (const auto& [isAuto, isImmune] : {std::pair(true, false), std::pair(false, true), std::pair(false, false)}) {
        bash.castByAuto = isAuto;
        foe.ImmuneFlags = isImmune ? static_cast<int>(ImmuneType::Stun) : 0;
        foe.object().send("OnHit", hit);
        EXPECT_EQ(UnitSign::Of(foe).size(), isAuto ? 1u : 0u);
        pass(isAuto ? 0.0f : 9.0f); // if the blow was stopped, waits for the next one
    }
}

TEST_F(Orders, OnlyASkillWithAHandEndsAPreparation) {
    PlayerController& foe =
        placeCaster("Skill_Brew Interaction=None AnimName= Cost=1 Range=0 Radius=0 TargetCount=0 Status1_Type=Frost");
    const auto& brew = *foe.object().component<Skill_Brew>();
    auto [bash, hit] = bashAt(foe);
    bash.Status1_Rate = 0;
    for (const EffectType effect : {EffectType::Bleed, EffectType::Stun}) {
        for (float passed = 0; !brew.IsBrewing() && passed < 20; passed += 0.1f) pass(0.1f);
        ASSERT_TRUE(brew.IsBrewing());
        bash.Status1_Type = effect;
        const bool hasHand = UnitSign::Of(foe).at(0).canBeStopped;
        foe.object().send("OnHit", hit);
        EXPECT_EQ(hasHand, effect == EffectType::Stun);
        EXPECT_EQ(brew.IsBrewing(), !hasHand);
    }
}

TEST_F(Orders, ABlowOfWhichTheGuideSpeaksLeavesTimeToAnswer) {
    PlayerController& foe = placeFreezer();
    while (!announcesBlow(foe) || timeToBlow(foe) > 0.05f) pass(0.02f);
    foe.object().component<AI_Base>()->LeaveTime(1);
    pass(0.9f);
    EXPECT_TRUE(announcesBlow(foe));
    pass(2);
    EXPECT_TRUE(hero.Has(EffectType::Frost));
}

TEST_F(Orders, AnAnswerThatHasArrivedStopsNoLaterBlow) {
    PlayerController& foe = placeFreezer();
    auto [bash, hit] = bashAt(foe);
    bash.target = foe;
    pass(0.8f);
    giveTimeToCast(bash);
    bash.castAt = battleTime();
    bash.hasStruck = true;
    foe.object().send("OnHit", hit);
    pass(0.7f);
    ASSERT_TRUE(announcesBlow(foe));
    EXPECT_FALSE(isBeingStopped(foe));
}

TEST_F(Orders, ASkillOfThePlayerStopsWhatHasBeenCalledDownWithoutLuck) {
    PlayerController& foe = place("foe", names::Monster, {5, 0, 0},
                                  "Skill_GlobalEnemy Interaction=None AnimName= Cost=99 Radius=1 TargetCount=0 "
                                  "GlobalAttackCount=1 CanBeSpoilt\n  AI_Base");
    pass(0.1f);
    auto& stone = *foe.object().component<Skill_GlobalEnemy>();
    auto& trunk = hero.object().add<Skill_Attack>();
    trunk.owner = hero;
    trunk.Status1_Type = EffectType::FlyDamage;
    trunk.Status1_Rate = 0;
    hero.skills = {trunk};
    HitInfo hit(hero, foe, 1);
    hit.bSkill = true;
    hit.ExtraParam = static_cast<int>(trunk.id());
    Skill_Strikes::AttackInfo series;
    series.StartTime = battleTime() + 9;
    for (const auto& [isAuto, isImmune] : {std::pair(true, false), std::pair(false, true), std::pair(false, false)}) {
        trunk.castByAuto = isAuto;
        foe.ImmuneFlags = isImmune ? static_cast<int>(ImmuneType::Knockback) : 0;
        stone.SetAttackInfo(series);
        EXPECT_TRUE(UnitSign::Of(foe).at(0).canBeStopped);
        foe.object().send("OnHit", hit);
        EXPECT_EQ(stone.Series().empty(), !isAuto);
        pass(2);
    }
}

REGISTER(StopCounter, BattleDisplay) {}

} // namespace
} // namespace game
