// The tricks of slimes and thieves in the first act of the story.
#include "client/battle/skills/Skill_Flop.h"
#include "client/battle/units/Leaderless.h"
#include "tests/client/battle/SkillCasts.h"

namespace game {
namespace {

struct Soupwood : SkillCasts {};

TEST_F(Soupwood, ASlimeSitsDownOnWhoeverStaysAndIsDazedBesideOthers) {
    auto& flop = caster<Skill_Flop>(
        "Skill_Flop Range=0 Interaction=None AnimName=Skill01 Radius=0.3 TargetCount=0 AmountBase=AttackPoint "
        "GlobalWake=2 GlobalAttackCount=1 GlobalDelay=0");
    cast(flop, "near", 5);
    const Vector3 landing = unit("caster").LandPosition();
    EXPECT_GT(landing.length(), 1);
    EXPECT_NE(seen(), "");
    EXPECT_FALSE(unit("caster").IsGroggy());
    cast(flop, "near", 2);
    EXPECT_TRUE(unit("caster").IsInvisible());
    for (auto* name : {"near", "side", "far"}) unit(name).transform().setPosition({0, 0, 4});
    pass(2);
    EXPECT_TRUE(unit("caster").IsGroggy());
    EXPECT_FALSE(unit("caster").IsInvisible());

    pass(4);
    cast(flop, "near", 1.5f);
    EXPECT_FALSE(flop.Series().empty());
    unit("caster").ActiveStatus(&unit("near"), EffectType::Stun, 1, 1);
    EXPECT_TRUE(flop.Series().empty()) << "a blow would fall without it";
}

TEST_F(Soupwood, ASlimeAloneComesDownAsSoonAsItsCircleIsEmpty) {
    auto& flop = caster<Skill_Flop>(
        "Skill_Flop Range=0 Interaction=None AnimName=Skill01 Radius=0.3 TargetCount=0 AmountBase=AttackPoint "
        "GlobalWake=6 GlobalAttackCount=1 GlobalDelay=0");
    for (const bool isAlone : {false, true}) {
        if (isAlone)
            for (auto* name : {"hurt", "friend"}) unit(name).characterInfo->HP = 0;
        cast(flop, "near", 2);
        ASSERT_FALSE(flop.Series().empty());
        const Vector3 below = flop.Series().front().Position;
        for (auto* name : {"near", "side", "far"}) unit(name).transform().setPosition(below + Vector3{0, 0, 4});
        pass(2);
        EXPECT_EQ(unit("caster").IsGroggy(), isAlone);
        pass(8);
    }
}

TEST_F(Soupwood, ACorneredKingJumpsOnUntilHeStrikesSomebody) {
    auto& flop = caster<Skill_Flop>(
        "Skill_Flop Range=0 Interaction=None AnimName=Skill01 Radius=0.3 TargetCount=0 AmountBase=AttackPoint "
        "GlobalWake=2 GlobalAttackCount=1 GlobalDelay=0 LastJumps=3 LastWake=2");
    unit("caster").Boss = true;
    unit("caster").characterInfo->HP = 300;
    const auto flee = [&](float x) {
        for (auto* name : {"near", "side", "far"}) unit(name).transform().setPosition({x, 0, 4});
        pass(2.1f);
    };
    cast(flop, "near", 2);
    for (const float x : {-4.0f, 0.0f}) {
        flee(x);
        EXPECT_FALSE(unit("caster").IsGroggy());
        EXPECT_FALSE(flop.Series().empty());
    }
    flee(4);
    EXPECT_TRUE(unit("caster").IsGroggy());
}

TEST_F(Soupwood, AKingBouncesOffWhenMostOfThemHaveShields) {
    auto& flop = caster<Skill_HideGlobalEnemy>(
        "Skill_HideGlobalEnemy Range=0 Interaction=None AnimName=Skill01 Radius=9 TargetCount=0 AmountBase=AttackPoint "
        "GlobalWake=0.25 GlobalAttackCount=1 GlobalWait Certain DazedTime=4");
    cast(flop, "near", 4);
    EXPECT_FALSE(unit("caster").IsGroggy());
    for (auto* name : {"near", "far"}) unit(name).ActiveStatus(&unit(name), EffectType::Shield, 3, 60);
    cast(flop, "near", 4);
    EXPECT_TRUE(unit("caster").IsGroggy());
    EXPECT_FALSE(unit("caster").IsInvisible());
}

TEST_F(Soupwood, NobodyIsHealedUntilTheSpoonThiefFalls) {
    caster("Skill_Attack Range=0");
    PlayerController &hurt = unit("hurt"), &thief = unit("near");
    const auto health = [&] {
        HITReportInfo soup;
        soup.value = 100;
        hurt.OnHeal(soup, false);
        return hurt.HP();
    };
    hurt.ActiveStatus(&thief, toEnum<EffectType>("Spoonless"), 1, 60);
    EXPECT_EQ(health(), 500);
    thief.characterInfo->HP = 0;
    pass(0.2f);
    EXPECT_EQ(health(), 600);
}

TEST_F(Soupwood, TheFriendsOfAFallenLeaderFollowOneAfterTheOther) {
    caster("Skill_Attack Range=0");
    unit("side").object().add<Leaderless>().Follow(unit("near"), 0.5f);
    unit("far").object().add<Leaderless>().Follow(unit("near"), 1.5f);
    EXPECT_FALSE(unit("side").IsDead());
    pass(1);
    EXPECT_TRUE(unit("side").IsDead());
    EXPECT_FALSE(unit("far").IsDead());
    pass(1);
    EXPECT_TRUE(unit("far").IsDead());
}

TEST_F(Soupwood, WhoeverIsFrozenWhenHisLeaderFallsRunsAfterwards) {
    caster("Skill_Attack Range=0");
    PlayerController& follower = unit("far");
    follower.ActiveStatus(&follower, EffectType::Frost, 1, 1);
    follower.object().add<Leaderless>().Follow(unit("near"), 5);
    EXPECT_FALSE(follower.IsFear());
    pass(1.5f);
    EXPECT_TRUE(follower.IsFear());
}

} // namespace
} // namespace game
