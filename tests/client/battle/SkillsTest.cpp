#include <gtest/gtest.h>

#include "client/battle/blows/AI_Base.h"
#include "client/battle/skills/Skill_Attack.h"
#include "client/battle/skills/Skill_Curse.h"
#include "client/battle/skills/Skill_Heal.h"
#include "client/battle/units/ProjectileController.h"
#include "client/data/Heroes.h"
#include "engine/motion/SphereCollider.h"
#include "tests/client/battle/BattleGround.h"

namespace game {
namespace {

class Casts : public testing::Test {
protected:
    // Adds a hero who acts only in cast(), and returns his skill.
    template <class S>
    S& caster(int number = 1100) {
        auto& unit = ground.hero<S>(number, 10, 0);
        rest(unit);
        auto& skill = *unit.object().template component<S>();
        skill.AnimName = "Skill01";
        skill.Range = 0;
        return skill;
    }
    PlayerController& enemy(Vector3 at, int place = 0) {
        auto& unit = ground.monster(900100, 10, place);
        unit.transform().setPosition(at);
        rest(unit);
        return unit;
    }
    static void rest(PlayerController& unit) {
        CharacterStatInfo& stats = *unit.characterInfo;
        stats.HP = stats.HPMaximum = 1000;
        stats.ATK = 100;
        stats.DEF = 0;
        stats.CriRate = stats.ResistRate = stats.AccuracyRate = stats.RecoveryRate = 0;
        unit.bTutorialControl = unit.ignore_obstacle = true;
        unit.ignoreStartPosition = true;
    }
    void cast(Skill& skill, float seconds = 2) {
        World::frame(1.0 / 60);
        skill.owner->bTutorialControl = false;
        skill.ForceMaxSkillCost();
        skill.DoSkill(true);
        skill.owner->bTutorialControl = true;
        ground.run(*Battle::Current(), seconds);
    }
    BattleGround ground;
};

TEST(SkillAreas, AreSectorsAroundTheCaster) {
    struct {
        int degree;
        float angle, far;
        bool inside;
    } cases[] = {{90, 45, 1, true},   {90, 70, 1, false},     {180, 89, 1, true},   {270, 100, 1, false},
                 {270, 150, 1, true}, {360, 180, 2.4f, true}, {360, 0, 2.6f, false}};
    for (auto& [degree, angle, far, inside] : cases) {
        const Vector3 place = Quaternion::euler(0, angle, 0) * Vector3{0, 0, far};
        EXPECT_EQ(Skill::IsInRadius(place, 0.5f, {}, Vector3::forward(), 2, degree), inside) << degree << " " << angle;
    }
}

TEST_F(Casts, AnAttackStrikesEverybodyInItsArea) {
    auto& skill = caster<Skill_Attack>();
    skill.TargetCount = 0;
    skill.AmountBase = Skill::AmountBaseType::ATKFixedDamage;
    skill.Amount = 1.5f;
    skill.fixedDamage = 100;
    skill.Radius = 2;
    auto &near = enemy({1.5f, 0, 0}), &far = enemy({4.5f, 0, 0}, 1);
    ground.begin(true);
    cast(skill);
    EXPECT_EQ(near.HP(), 750); // the damage is fixedDamage (100) plus 1.5 times the attack (100)
    EXPECT_EQ(far.HP(), 1000);
    EXPECT_LT(skill.skillTime, 3); // the cast has emptied the gauge
    EXPECT_FALSE(skill.IsPlaying());
}

TEST_F(Casts, AHealGoesToTheWeakest) {
    auto& skill = caster<Skill_Heal>();
    skill.AmountBase = Skill::AmountBaseType::HPMaximum;
    skill.Amount = 0.2f;
    auto &hurt = ground.hero(28500, 10, 1), &worse = ground.hero(28500, 10, 2);
    for (auto* unit : {&hurt, &worse}) rest(*unit);
    ground.begin(true);
    World::frame(1.0 / 60);
    hurt.characterInfo->HP = 500;
    worse.characterInfo->HP = 300;
    cast(skill);
    EXPECT_EQ(hurt.HP(), 500);
    EXPECT_EQ(worse.HP(), 500);
}

TEST_F(Casts, ACurseHurtsThoseAroundItsTargetAgainAndAgain) {
    auto& skill = caster<Skill_Curse>();
    skill.AmountBase = Skill::AmountBaseType::ATKFixedDamage;
    skill.AuraDuration = 1;
    skill.AuraInterval = 0.5f;
    auto &target = enemy({3, 0, 0}), &beside = enemy({3, 0, 1.5f}, 1), &away = enemy({-4, 0, 0}, 2);
    target.AggroValue = 100;
    ground.begin(true);
    World::frame(1.0 / 60);
    skill.owner->selectedTarget = target.object();
    cast(skill, 4);
    // The curse strikes at once, and again after each half second.
    EXPECT_EQ(target.HP(), beside.HP());
    EXPECT_EQ(target.HP() % 100, 0);
    EXPECT_LE(target.HP(), 800);
    EXPECT_EQ(away.HP(), 1000);
}

// The heroes need a different number of steps to the next zone each time. If the curse drew random numbers meanwhile,
// the next fight could not be repeated.
TEST_F(Casts, ACurseDrawsNoRandomNumbersBetweenTwoZones) {
    auto& skill = caster<Skill_Curse>();
    skill.AuraDuration = 5;
    skill.Status1_Type = EffectType::AttackPointDown;
    auto& target = enemy({3, 0, 0});
    ground.begin(true);
    World::frame(1.0 / 60);
    skill.owner->selectedTarget = target.object();
    cast(skill, 1);
    EXPECT_TRUE(target.Has(EffectType::AttackPointDown));
    Battle::Current()->TestGame = false; // from now on, no fight is running, as between two zones
    Random before = gameRandom();
    ground.run(*Battle::Current(), 1);
    EXPECT_EQ(gameRandom().bits(), before.bits());
}

TEST_F(Casts, AnExtraEffectComesOnceWhenItsConditionHolds) {
    auto& skill = caster<Skill_Attack>();
    skill.Status1_Type = EffectType::AttackPointDown;
    skill.Status1_Amount = 0.2f;
    skill.AddStatusWhen = Skill::AddStatusWhenType::AttackPointDown;
    skill.AddStatus = Skill::AddStatusType::StatusEffect;
    skill.AddStatusEffectType = EffectType::AttackPointUp;
    skill.AddStatusEffectAmount = 0.5f;
    auto& victim = enemy({1.5f, 0, 0});
    ground.begin(true);
    cast(skill, 1.5f);
    EXPECT_TRUE(victim.Has(EffectType::AttackPointDown));
    EXPECT_TRUE(skill.owner->Has(EffectType::AttackPointUp)); // a buff lands on the caster's side
    EXPECT_FALSE(victim.Has(EffectType::AttackPointUp));
}

TEST_F(Casts, ExtraEffectsChangeTheHit) {
    auto& skill = caster<Skill_Attack>();
    skill.AmountBase = Skill::AmountBaseType::AttackPoint;
    skill.Amount = 1;
    skill.AddStatusWhen = Skill::AddStatusWhenType::Unconditional;
    auto& victim = enemy({1.5f, 0, 0});
    ground.begin(true);
    World::frame(1.0 / 60);
    victim.characterInfo->Type = PROPERTY_TYPE::None;
    victim.ActiveStatus(victim, EffectType::DamageReflection, 0.5f, 60);
    using enum Skill::AddStatusType;
    struct {
        Skill::AddStatusType effect;
        int defence;
        float damage, thrownBack;
    } cases[] = {{None, 0, 100, 50},
                 {IgnoreDef, 10000, 100, 50},
                 {InvaildReflection, 0, 100, 0},
                 {AddAmount, 0, 200, 100}};
    for (auto& [effect, defence, damage, thrownBack] : cases) {
        SCOPED_TRACE(enumText(effect));
        skill.AddStatus = effect;
        victim.characterInfo->HP = skill.owner->characterInfo->HP = 1000;
        victim.characterInfo->DEF = defence;
        cast(skill, 1.5f);
        EXPECT_NEAR(1000 - victim.HP(), damage, 10);
        EXPECT_NEAR(1000 - skill.owner->HP(), thrownBack, 5);
    }
}

TEST_F(Casts, ACriticalHitMayBringASecondOne) {
    auto& skill = caster<Skill_Attack>();
    skill.AmountBase = Skill::AmountBaseType::AttackPoint;
    skill.Amount = 1;
    skill.AddStatusWhen = Skill::AddStatusWhenType::Critical;
    skill.AddStatus = Skill::AddStatusType::AddAnimation;
    skill.AddStatusAnimName = "Skill02";
    auto& victim = enemy({1.5f, 0, 0});
    victim.characterInfo->Type = PROPERTY_TYPE::None;
    ground.begin(true);
    for (const float chance : {0.0f, 1.0f}) {
        skill.owner->characterInfo->CriRate = chance;
        skill.owner->characterInfo->CriDmgRate = 0.5f;
        victim.characterInfo->HP = 1000;
        cast(skill, 3);
        EXPECT_NEAR(1000 - victim.HP(), chance == 0 ? 100 : 300, 15);
        EXPECT_FALSE(skill.IsPlaying());
    }
}

// A skill gives a barrier as a share of the health. The unit's status stores the barrier as a number of hit points,
// which must not be multiplied by the health again when the status is stolen.
TEST_F(Casts, AStolenBarrierKeepsItsStrength) {
    auto& skill = caster<Skill_Attack>();
    skill.AddStatusWhen = Skill::AddStatusWhenType::Unconditional;
    skill.AddStatus = Skill::AddStatusType::BuffSteal;
    auto& victim = enemy({1.5f, 0, 0});
    ground.begin(true);
    World::frame(1.0 / 60);
    victim.ActiveStatus(victim, EffectType::InvincibilityHealth, 300, 9);
    cast(skill, 1.5f);
    EXPECT_FALSE(victim.Has(EffectType::InvincibilityHealth));
    EXPECT_EQ(skill.owner->Status[EffectType::InvincibilityHealth].Amount, 300);
}

// The caster can be stunned while the player chooses a target.
TEST_F(Casts, AStunnedUnitDoesNotCastWhatThePlayerAims) {
    auto& skill = caster<Skill_Attack>();
    auto& victim = enemy({1.5f, 0, 0});
    ground.begin(true);
    World::frame(1.0 / 60);
    skill.ForceMaxSkillCost();
    skill.owner->ActiveStatus(victim, EffectType::Stun, 1, 1);
    skill.SelectedSkillInteraction({&victim.object()});
    EXPECT_TRUE(skill.owner->StateName() == "Groggy");
    EXPECT_TRUE(skill.EnoughCost());
}

TEST_F(Casts, AStatusStopsTheWayToTheTarget) {
    for (auto type : {EffectType::Silence, EffectType::Hold, EffectType::Charmed}) {
        auto& skill = caster<Skill_Attack>();
        skill.Range = 1;
        skill.Cost = 20;
        auto& victim = enemy({4, 0, 0});
        Battle& battle = ground.begin(true);
        World::frame(1.0 / 60);
        skill.ForceMaxSkillCost();
        skill.SelectedSkillInteraction({&victim.object()});
        ground.run(battle, 0.2f);
        EXPECT_TRUE(skill.owner->StateName() == "SkillMove");
        skill.owner->ActiveStatus(victim, type, 1, 9);
        ground.run(battle, 3);
        EXPECT_FALSE(skill.IsPlaying()) << enumText(type);
        EXPECT_TRUE(skill.EnoughCost()) << enumText(type);
        for (Object* object : {&skill.object(), &victim.object(), &battle.object()}) object->destroyNow();
    }
}

TEST_F(Casts, AHeldUnitKeepsItsGaugeWhenTheTargetIsFarAway) {
    auto& skill = caster<Skill_Attack>();
    skill.Range = 1;
    enemy({4, 0, 0});
    ground.begin(true);
    World::frame(1.0 / 60);
    skill.owner->Status.ActiveStatus(EffectType::Hold, 1, 10, nullptr);
    skill.owner->bTutorialControl = false;
    skill.ForceMaxSkillCost();
    EXPECT_EQ(skill.DoSkill(true), Skill::CastAnswer::TryAgain);
    EXPECT_TRUE(skill.EnoughCost());
}

TEST_F(Casts, AShotFollowsItsTargetAndEndsWithoutItsShooter) {
    auto& archer = ground.hero(1100, 10, 0);
    rest(archer);
    auto& victim = enemy({3, 0, 0});
    ground.begin(true);
    World::frame(1.0 / 60);
    for (const bool isLast : {false, true}) {
        Object& shot = World::make("Shot");
        shot.transform().setPosition({0, 0.8f, 0});
        shot.add<SphereCollider>().trigger = true;
        shot.add<ProjectileController>().InitialRotationSpeed = 0.3f;
        HitInfo hit(archer, victim, 100);
        shot.send("SetTarget", hit);
        const Ref<Object> gone = shot;
        ground.run(*Battle::Current(), 0.2f);
        victim.transform().setPosition({3, 0, 1});
        if (isLast) archer.object().destroy();
        ground.run(*Battle::Current(), 2);
        EXPECT_EQ(victim.HP(), 900);
        EXPECT_FALSE(gone);
    }
}

// The target dies beside the path of a shot that cannot turn. The shot must end there, and not fly on for ever.
TEST_F(Casts, AShotThatHasLostItsTargetEndsBesideIt) {
    auto& archer = ground.hero(1100, 10, 0);
    rest(archer);
    auto& victim = enemy({1.5f, 0, 6});
    ground.begin(true);
    World::frame(1.0 / 60);
    Object& shot = World::make("Shot");
    auto& flight = shot.add<ProjectileController>();
    flight.Speed = 4;
    flight.rotationAcceleration = 0;
    shot.send("SetTarget", HitInfo(archer, victim, 100));
    const Ref<Object> gone = shot;
    ground.run(*Battle::Current(), 1.1f);
    victim.characterInfo->HP = 0;
    ground.run(*Battle::Current(), 0.1f);
    EXPECT_TRUE(gone);
    ground.run(*Battle::Current(), 1);
    EXPECT_FALSE(gone);
}

TEST_F(Casts, HealthIsStolenWithTheChanceOfTheStatus) {
    auto& skill = caster<Skill_Attack>();
    skill.Status1_Type = EffectType::Blood;
    skill.Status1_Rate = 0.5f;
    auto& victim = enemy({1.5f, 0, 0});
    ground.begin(true);
    World::frame(1.0 / 60);
    skill.owner->characterInfo->HP = 100;
    HitInfo hit(skill.owner, victim, 1);
    hit.ExtraParam = static_cast<int>(skill.id());
    for (int i = 0; i < 400; i++) skill.OnVictimDamage(hit);
    EXPECT_NEAR(skill.owner->HP(), 100 + 200, 50);
}

TEST(AttackPatterns, FollowHealthAndTime) {
    BattleGround ground;
    auto& boss = ground.monster<Skill_Attack, Skill_Attack, AI_Base>(900100, 10, 0);
    const auto skills = boss.object().all<Skill>();
    skills[1]->Slot = 1;
    CHeroAIData data;
    const auto reader = CSVReader::LoadCSV(
        "Condition,ConditionValue,UseSkill,Repeat\n"
        "HP,1,0[2],Loop\n"
        "HP,0.5,\"1[1/9], 0[3]\",Once\n");
    data.Sequence = {{2, CSVRow(reader, 1)}, {1, CSVRow(reader, 0)}};
    auto& ai = *boss.object().component<AI_Base>();
    ai.ApplyData(data);
    ASSERT_EQ(ai.Sequence.size(), 2u);
    EXPECT_EQ(ai.Sequence[0].CoolTimes, std::vector{2.0f});
    EXPECT_EQ(ai.Sequence[1].Skills, (std::vector{1, 0}));
    EXPECT_EQ(ai.Sequence[1].AggroTypes[0], AI_Base::AggroType::Farthest);
    EXPECT_EQ(ai.Sequence[1].Repeat, AI_Base::RepeatType::Once);
}

} // namespace
} // namespace game
