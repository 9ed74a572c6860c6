#include "client/battle/skills/Skill_GlobalKrakenAttack.h"
#include "client/battle/skills/Skill_HideTargetAround.h"
#include "client/battle/skills/Skill_KeeperAttack.h"
#include "client/battle/skills/Skill_ProjectileHeal.h"
#include "client/battle/skills/Skill_TeleportHideAttack.h"
#include "tests/client/battle/SkillCasts.h"

namespace game {
namespace {

class Strikes : public SkillCasts {};

TEST_F(Strikes, GoOnAfterACancelButNotAfterDeath) {
    auto& skill =
        caster("Skill_HideTargetAround AnimName=Skill01 Range=0 AmountBase=AttackPoint Radius=0.3 diameter=0.1");
    cast(skill, "far", 0.7f);
    EXPECT_TRUE(unit("caster").IsInvisible());
    unit("caster").object().send("OnSkillCancel");
    EXPECT_FALSE(unit("caster").IsInvisible());
    pass(1);
    EXPECT_EQ(seen(), "far 100 100");
    unit("caster").characterInfo->HP = 0;
    pass(3);
    EXPECT_EQ(seen(), "far 100 100");
}

TEST_F(Strikes, BeginWhereAShotLands) {
    auto& skill = caster(
        "Skill_GlobalEnemy AnimName=Skill01 Range=0 AmountBase=AttackPoint Radius=1 GlobalAttackCount=3 "
        "Projectile=@shots/Bolt");
    cast(skill, "far", 0.7f);
    EXPECT_EQ(seen(), "");
    unit("far").transform().setPosition({4.5f, 0, 4}); // "far" leaves the place where the shot lands
    unit("side").transform().setPosition({4.5f, 0, 0.5f});
    unit("near").OnInvisible(10);
    unit("near").transform().setPosition({4.5f, 0, -0.5f});
    pass(4);
    EXPECT_EQ(seen(), "side 100 100 100");
}

// A skill with 0 strikes must still end. With a radius of 0, a strike must hit all enemies.
TEST_F(Strikes, EndWithOddValues) {
    auto& skill = caster(
        "Skill_HideTargetAround AnimName=Skill01 Range=0 AmountBase=AttackPoint Radius=0 GlobalWait "
        "GlobalAttackCount=0");
    cast(skill, "far", 2);
    EXPECT_FALSE(skill.IsPlaying());
    EXPECT_EQ(seen(), "");
    static_cast<Skill_HideTargetAround&>(skill).GlobalAttackCount = 1;
    cast(skill, "far", 2);
    EXPECT_EQ(seen(), "near 100, side 100, far 100");
}

TEST_F(Strikes, TakeTwoTargetsAtOnce) {
    auto& skill = caster<Skill_GlobalKrakenAttack>(
        "Skill_GlobalKrakenAttack AnimName=Channel Range=0 AmountBase=AttackPoint Radius=0.1 TargetCount=2 "
        "GlobalAttackCount=1\n  [Point001]\n  [Point002]");
    unit("side").characterInfo->HP = 0;
    cast(skill, "far", 0.3f);
    EXPECT_EQ(seen(), "near 100, far 100");
    auto& body = unit("caster").object();
    EXPECT_NEAR(body.find("Point001")->transform().localPosition().x, 1.91f - 4.5f, 0.01f);
    EXPECT_NEAR(body.find("Point002")->transform().localPosition().x, -1.16f - 1.5f, 0.01f);
    body.send("OnSkillCancel");
    EXPECT_EQ(body.find("Point001")->transform().localPosition(), skill.ori_RootTrans1);
}

// ---- Jumps ----

class Jumps : public SkillCasts, public testing::WithParamInterface<const char*> {};

// The target looks along +z, so the caster lands on its -z side.
TEST_P(Jumps, LandBehindTheTargetAndFaceIt) {
    auto& skill = caster(std::string(GetParam()) + " AnimName=Channel Range=1.5 AmountBase=AttackPoint TargetCount=1");
    const bool heals = skill.Target() == Skill::TargetType::Team;
    PlayerController& target = unit(heals ? "hurt" : "far");
    target.transform().setRotation({});
    cast(skill, heals ? "hurt" : "far", 0.5f);
    const Vector3 wanted = target.LandPosition() - Vector3{0, 0, 1.5f};
    EXPECT_LT(distance(unit("caster").LandPosition(), wanted), 0.01f);
    EXPECT_GT(unit("caster").transform().forward().z, 0.99f);
    EXPECT_EQ(unit("caster").IsInvisible(), skill.IsKind("Skill_TeleportHideAttack"));
    pass(0.5f); // time for the blow
    EXPECT_FALSE(unit("caster").IsInvisible());
}
INSTANTIATE_TEST_SUITE_P(Kinds, Jumps,
                         testing::Values("Skill_TeleportAttack", "Skill_TeleportHideAttack", "Skill_TeleportHeal",
                                         "Skill_TeleportProjectile Projectile=@shots/Bolt"));

// ---- Directions of a keeper ----

struct Side {
    Vector3 target;
    int degree;
    float motion;
};
class Keepers : public SkillCasts, public testing::WithParamInterface<Side> {};

TEST_P(Keepers, StrikeInOneOfFiveDirections) {
    auto& skill = caster<Skill_KeeperAttack>("Skill_KeeperAttack AnimName=Skill01 Range=0 UseAbsoluteDegree");
    unit("caster").SetRotation(Quaternion());
    unit("near").transform().setPosition(GetParam().target);
    cast(skill, "near", 0.1f);
    EXPECT_EQ(skill.AbsoluteDegree, GetParam().degree);
    EXPECT_FLOAT_EQ(skill.animator->number("SkillAttackParam"), GetParam().motion);
}
INSTANTIATE_TEST_SUITE_P(Sides, Keepers,
                         testing::Values(Side{{2, 0, 0}, 95, 0}, Side{{2, 0, 2}, 48, 0.2f}, Side{{0, 0, 2}, 0, 0.4f},
                                         Side{{-2, 0, 2}, -45, 0.6f}, Side{{-2, 0, 0.5f}, -95, 0.8f}));

// ---- Interrupted skills ----

// A silence doesn't change the state of the caster, so the skill has to notice it and end by itself.
class Silenced : public SkillCasts, public testing::WithParamInterface<const char*> {};

TEST_P(Silenced, EndTheirActionWithoutAnotherBlow) {
    auto& skill = caster(std::string(GetParam()) + " AnimName=Skill01 Range=0 AmountBase=AttackPoint");
    cast(skill, skill.Target() == Skill::TargetType::Team ? "hurt" : "near", 0.05f);
    ASSERT_TRUE(skill.IsPlaying());
    unit("caster").ActiveStatus(unit("near"), EffectType::Silence, 1, 2);
    for (int i = 0; i < 16; i++) {
        pass(0.25f);
        EXPECT_FALSE(unit("caster").IsInvisible());
    }
    EXPECT_FALSE(skill.IsPlaying());
    EXPECT_EQ(seen(), "caster Silence 2s");
}
INSTANTIATE_TEST_SUITE_P(Kinds, Silenced,
                         testing::Values("Skill_KeeperHeal", "Skill_AttackHide TargetCount=0 Radius=9",
                                         "Skill_TeleportHideAttack AnimName_Ready=Vanish",
                                         "Skill_HideTargetAround AnimName_Ready=Vanish",
                                         "Skill_Attack UseCinematicSlomo"));

// ---- Thrown heals ----

TEST_F(SkillCasts, AThrownHealReachesEachAllyOnce) {
    auto& skill = caster(
        "Skill_ProjectileHeal Projectile=@shots/Balm AnimName=Skill01 Range=0 AmountBase=AttackPoint "
        "TargetCount=0 ProjectileCount=3");
    unit("friend").characterInfo->HP = 300;
    cast(skill, "hurt", 3);
    EXPECT_NEAR(unit("hurt").HP(), 600, 5);
    EXPECT_NEAR(unit("friend").HP(), 400, 5);
    EXPECT_EQ(unit("near").HP(), 1000);
}

TEST_F(SkillCasts, AThrownHealThatTauntsHealsAlliesOnly) {
    auto& skill = caster(
        "Skill_ProjectileHeal Projectile=@shots/Balm Range=0 AmountBase=AttackPoint "
        "Status1_Type=Aggro");
    unit("near").characterInfo->HP = 100; // this enemy is the weakest unit, but must not be healed
    skill.AutoSelect();
    unit("caster").object().send("OnSkillAggro", &unit("near").object());
    skill.DoSkillState();
    pass(3);
    EXPECT_NEAR(unit("hurt").HP(), 600, 5);
    EXPECT_EQ(unit("near").HP(), 100);
}

} // namespace
} // namespace game
