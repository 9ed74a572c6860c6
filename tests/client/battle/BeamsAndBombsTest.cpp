#include "client/battle/skills/BombController.h"
#include "client/battle/skills/Skill_ChainEnemyContinue.h"
#include "client/battle/skills/Skill_LineEnemy.h"
#include "client/presentation/Effect_ExplosionWarningRound.h"
#include "engine/motion/SphereCollider.h"
#include "tests/client/battle/SkillCasts.h"

namespace game {
namespace {

TEST_F(SkillCasts, ASilencedBeamEnds) {
    Skill& beam = caster("Skill_LineTarget AnimName=Skill01 Range=0 AmountBase=AttackPoint LineInterval=0.2");
    beam.target = unit("near");
    beam.ForceMaxSkillCost();
    unit("caster").bTutorialControl = false;
    beam.DoSkillState();
    pass(1);
    const size_t hits = witness("near").seen.size();
    EXPECT_GT(hits, 0u);
    unit("caster").ActiveStatus(unit("near"), EffectType::Silence, 1, 1);
    pass(2);
    EXPECT_LE(witness("near").hits.size(), hits + 5); // the caster goes on with plain hits
    EXPECT_FALSE(beam.IsPlaying());
}

TEST_F(SkillCasts, ABeamWithoutIntervalStrikesOnceAStep) {
    auto& beam = caster<Skill_LineEnemy>(
        "Skill_LineEnemy Range=0 LineInterval=0 LineDuration=0.5 LineTargetChangedWhenKill AmountBase=AttackPoint "
        "Radius=0");
    cast(beam, "near", 1);
    EXPECT_TRUE(unit("near").IsDead());
    size_t hits = 0;
    for (const char* name : {"near", "side", "far"}) hits += witness(name).hits.size();
    // The beam hits once in each physics step. When "near" is dead, it goes on to the other enemies.
    EXPECT_NEAR(static_cast<double>(hits), 0.5 / stepLength(), 2);
}

// After the battle is decided, the remaining monsters run away, and must not be struck any more.
TEST_F(SkillCasts, ABeamEndsWithTheBattle) {
    Skill& beam = caster("Skill_LineEnemy Range=0 LineInterval=0.1 AmountBase=AttackPoint Amount=0.1");
    cast(beam, "near", 0.5f);
    const size_t hits = witness("near").hits.size();
    EXPECT_GT(hits, 2u);
    unit("side").KeyMob = true;
    Battle::Current()->object().send("OnDead", &unit("side").object());
    pass(1);
    EXPECT_EQ(witness("near").hits.size(), hits);
}

TEST_F(SkillCasts, AChainGoesBackWhenNobodyElseIsThere) {
    caster(
        "Skill_ChainEnemyContinue\n" // another skill of this kind, which must ignore the shot
        "  Skill_ChainEnemyContinue Slot=1 AnimName=Skill01 Range=0 Projectile=@shots/Coin AmountBase=AttackPoint "
        "ChainCount=3");
    unit("side").characterInfo->HP = 0;
    cast(*unit("caster").object().all<Skill>().at(1), "near", 6);
    EXPECT_EQ(seen(), "near 100 100, far 100");
}

// Both bombs explode beside their target as soon as they land. Only with INSTANT_NOT_HEIGHT does this hurt the target.
TEST_F(SkillCasts, InstantBombsReachTheirTargetOrAnArea) {
    caster("Skill_Attack");
    unit("side").OnInvisible(10);
    struct {
        BombController::eBombCondition condition;
        const char* result;
    } cases[] = {{BombController::eBombCondition::NONE, ""},
                 {BombController::eBombCondition::INSTANT_NOT_HEIGHT, "near 100"}};
    for (auto& [condition, result] : cases) {
        Object& object = World::make("Bomb");
        object.transform().setPosition({0, 1.5f, 2});
        auto& bomb = object.add<BombController>();
        bomb.InstantBomb = true;
        bomb.condition = condition;
        bomb.attackRange = 1.8f;
        bomb.SetTarget(HitInfo(unit("caster"), unit("near"), 100), {2, 0.5f, 1.5f});
        pass(2);
        EXPECT_EQ(seen(), result);
    }
}

TEST_F(SkillCasts, ABombMarksWhatItWillReachUntilItExplodes) {
    caster("Skill_Attack");
    Object& mark = World::make("Mark");
    mark.add<Effect_ExplosionWarningRound>();
    auto& bomb = World::make("Bomb").add<BombController>();
    bomb.areaMarker = mark;
    bomb.LifeTime = 1;
    bomb.attackRange = 30;
    bomb.SetTarget(HitInfo(unit("caster"), unit("near"), 100), {0, 0.5f, -20});
    const auto marks = [] { return findObjects("Mark(Clone)"); };
    for (int tenths = 0; tenths < 60 && marks().empty(); tenths++) pass(0.1f);
    ASSERT_EQ(marks().size(), 1u);
    EXPECT_EQ(marks().front()->transform().scale().x, 30);
    EXPECT_EQ(seen(), "");
    pass(1.2f);
    EXPECT_TRUE(marks().empty());
    EXPECT_EQ(seen(), "near 100, side 100, far 100");
}

} // namespace
} // namespace game
