#include <functional>

#include <gtest/gtest.h>

#include "client/battle/statuses/StatModifiers.h"
#include "client/battle/units/LeaderScript.h"
#include "client/battle/units/PassiveScript.h"
#include "tests/client/battle/BattleGround.h"

namespace game {
namespace {

// Two units without defence. They fight as soon as time passes.
class Duel : public testing::Test {
protected:
    void SetUp() override {
        ground.begin(true);
        for (auto* unit : {&hero, &enemy}) {
            CharacterStatInfo& stats = *unit->characterInfo;
            stats.HP = stats.HPMaximum = 1000;
            stats.ATK = 100;
            stats.DEF = 0;
            stats.ResistRate = stats.AccuracyRate = stats.RecoveryRate = 0;
        }
        World::frame(1.0 / 60);
        enemy.ignore_obstacle = hero.ignore_obstacle = true;
    }
    // Strikes the enemy. Returns the health that the enemy has lost.
    int loss(int damage, int fixedDamage = 0) {
        const int before = enemy.HP();
        HitInfo hit(hero, enemy, damage);
        hit.FixedDamage = fixedDamage;
        enemy.OnHit(hit);
        return before - enemy.HP();
    }
    bool give(EffectType type, float amount = 1, float seconds = 5, float accuracy = 999) {
        return enemy.ActiveStatus(hero, type, amount, seconds, {.accuracy = accuracy});
    }

    BattleGround ground;
    PlayerController& hero = ground.hero(1100, 10, 0);
    PlayerController& enemy = ground.monster(900100, 10, 0);
};

TEST_F(Duel, ShowNoMarkersOnceTheyAreGone) {
    enemy.EffectMarkQueue = {World::make("Marker")};
    enemy.object().destroyNow();
    EXPECT_TRUE(findObjects("Marker(Clone)").empty());
}

TEST_F(Duel, AHeroStrikesSomeEnemiesOnlyWhenTheyAreNamed) {
    ASSERT_EQ(hero.SearchTarget(), &enemy.object());
    enemy.bCanAutoSelection = false;
    EXPECT_EQ(hero.SearchTarget(), nullptr);
    hero.selectedTarget = enemy.object();
    EXPECT_EQ(hero.SearchTarget(), &enemy.object());
}

TEST_F(Duel, StatusesProtectFromDamage) {
    struct {
        EffectType status;
        float amount;
        int lost;
    } cases[] = {{EffectType::None, 0, 250},
                 {EffectType::Invincibility, 1, 0},
                 {EffectType::InvincibilityHealth, 100, 150},
                 {EffectType::DamageAbsorb, 0.4f, 170}, // 60 % of the damage (200), and all of the fixed damage (50)
                 {EffectType::Shield, 2, 0},
                 {EffectType::FixMinHp, 0.9f, 100},
                 {EffectType::Stone, 1, 0}};
    for (auto& [status, amount, lost] : cases) {
        SCOPED_TRACE(enumText(status));
        enemy.characterInfo->HP = 1000;
        enemy.Status.Clear();
        enemy.StatusProcess(0);
        if (status != EffectType::None) {
            EXPECT_TRUE(give(status, amount));
        }
        EXPECT_EQ(loss(200, 50), lost);
    }
}

TEST_F(Duel, ExtraHealthAbsorbsDamageOverTimeOnce) {
    give(EffectType::InvincibilityHealth, 150);
    give(EffectType::Addicted, 100);
    enemy.UpdateDotDamage();
    EXPECT_EQ(enemy.Status[EffectType::InvincibilityHealth].Amount, 50);
    EXPECT_EQ(enemy.HP(), 1000);
    enemy.UpdateDotDamage();
    EXPECT_EQ(enemy.HP(), 950);
}

TEST_F(Duel, AReflectionReturnsAShareAndAnExchangeHeals) {
    give(EffectType::DamageReflection, 0.3f);
    EXPECT_EQ(loss(200), 200);
    EXPECT_EQ(hero.HP(), 940);
    give(EffectType::ExchangeDamage, 0.5f);
    EXPECT_EQ(loss(200), -100);
}

// A curse turns a heal into a hit, and a bleeding unit heals its attacker. If a unit with both heals itself, heals and
// hits must not follow each other for ever.
TEST_F(Duel, ACurseWithBleedingDoesNotGoOnForEver) {
    give(EffectType::Curse, 1);
    give(EffectType::Bleed, 1);
    HITReportInfo heal;
    heal.value = 100;
    heal.AttakerInfo = enemy.ReportID();
    heal.AttakerInfo.id = enemy.characterInfo->Id;
    enemy.OnHeal(heal, true);
    EXPECT_EQ(enemy.HP(), 900);
}

TEST_F(Duel, StrongerControlsReplaceWeakerOnes) {
    struct {
        EffectType first, second;
        bool lands, firstStays;
    } cases[] = {{EffectType::Stun, EffectType::Frost, true, false},
                 {EffectType::Frost, EffectType::Stun, false, true},
                 {EffectType::Hold, EffectType::Sleep, true, true},
                 {EffectType::Sleep, EffectType::Stone, true, false},
                 {EffectType::Silence, EffectType::Stun, true, true}};
    for (auto& [first, second, lands, firstStays] : cases) {
        SCOPED_TRACE(format("{0}, then {1}", enumText(first), enumText(second)));
        enemy.Status.Clear();
        enemy.StatusProcess(0);
        give(first);
        EXPECT_EQ(give(second), lands);
        EXPECT_EQ(enemy.Has(first), firstStays);
    }
}

TEST_F(Duel, ResistanceAndImmunityKeepStatusesAway) {
    enemy.characterInfo->ResistRate = 50;
    EXPECT_FALSE(give(EffectType::Stun, 1, 5, 10));
    EXPECT_TRUE(give(EffectType::AttackPointDown, 0.3f, 5, 35)); // resisted in part: it lasts half as long
    EXPECT_EQ(enemy.Status[EffectType::AttackPointDown].duration, 2.5f);
    enemy.BecomeImmune(ImmuneType::Frost);
    EXPECT_FALSE(give(EffectType::Frost));
    give(EffectType::StatusReflection);
    EXPECT_FALSE(give(EffectType::Silence));
    EXPECT_TRUE(hero.Has(EffectType::Silence));
    EXPECT_EQ(ground.screen->notices, (std::vector<std::string>{"resisted", "halved", "immune"}));
}

// Statuses only end while a battle runs. A winner who is stunned afterwards would never stand up to pose.
TEST_F(Duel, NoControlBeginsAfterTheFight) {
    Battle::Current()->TestGame = false;
    for (auto type : {EffectType::Stun, EffectType::Stone}) EXPECT_FALSE(give(type)) << enumText(type);
}

TEST_F(Duel, AFallThatFearBreaksOffLeavesNothingBehind) {
    HitInfo blow(hero, enemy, 1);
    blow.Type = HitInfo::DamageType::FlyDamage;
    enemy.SetState(enemy.Hit(blow));
    for (int frame = 0; frame < 120 && !enemy.bJump; frame++) World::frame(1.0 / 60);
    EXPECT_NE(enemy.animSpeed, 1);
    give(EffectType::Fear);
    ground.run(*Battle::Current(), 0.3f);
    EXPECT_FALSE(enemy.bJump);
    EXPECT_EQ(enemy.animSpeed, 1);
}

TEST_F(Duel, DamageOverTimeAddsUpEveryTwoSeconds) {
    hero.bTutorialControl = enemy.bTutorialControl = true; // so that neither unit acts
    give(EffectType::Addicted, 30, 20);
    give(EffectType::Venom, 0.05f, 20);
    ground.run(*Battle::Current(), 5);
    EXPECT_EQ(enemy.HP(), 1000 - 2 * (30 + 50));
}

// Loading the next zone may take long, and must not heal anybody.
TEST_F(Duel, NobodyHealsOnTheWayOut) {
    hero.characterInfo->HP = 500;
    hero.Status.ActiveStatus(EffectType::DotHeal, 0.03f, 10, &hero);
    enemy.object().hide();
    World::run(90);
    const int healed = hero.HP();
    EXPECT_GT(healed, 500);
    hero.OnNextStage();
    World::run(300);
    EXPECT_EQ(hero.HP(), healed);
}

TEST_F(Duel, ModifiersWorkInTheirOrder) {
    hero.AddModifier(make<Mod_AttackPointUp>(0.1f));
    hero.AddModifier(make<Mod_AttackPointUp>(0.1f));
    hero.characterInfo->ATK = 1000;
    EXPECT_EQ(hero.AttackPoint(), 1210);
    hero.characterInfo->DEF = 1000;
    hero.AddModifier(make<Mod_DefPointUp>(0.2f));
    hero.AddModifier(make<Mod_DefPointUp>(0.2f));
    EXPECT_EQ(hero.DefPoint(), 1400);
}

// The animation of a blow must not delay the next one.
TEST_F(Duel, AttackSpeedBringsAsManyMoreBlows) {
    for (auto* unit : {&hero, &enemy}) unit->characterInfo->HP = unit->characterInfo->HPMaximum = 1'000'000;
    const auto blowsAt = [&](float speed) {
        hero.characterInfo->AtkSpeed = speed;
        const int before = hero.characterInfo->xdata_count;
        World::run(100 * 60);
        return hero.characterInfo->xdata_count - before;
    };
    const int usual = blowsAt(1);
    EXPECT_NEAR(usual, 95, 5);
    EXPECT_NEAR(blowsAt(1.25f), usual * 1.25, 3);
}

TEST(Leaders, RaiseTheStatsOfThoseTheyReach) {
    BattleGround ground;
    auto& leader = ground.hero<LeaderScript, LeaderScript>(1100, 10, 0); // a tank with the element fire
    auto& other = ground.hero(28500, 10, 1);                            // a tank with the element water
    leader.Leader = true;
    for (auto* skill : leader.object().all<LeaderScript>()) {
        skill->Type = LeaderType::AttackPointUp;
        skill->Amount = 0.1f;
        skill->PropertyFlags = LeaderScript::Fire;
    }
    leader.characterInfo->ATK = other.characterInfo->ATK = 1000;
    ground.begin(true);
    World::frame(1.0 / 60);
    EXPECT_EQ(leader.characterInfo->ATK, 1200);
    EXPECT_EQ(other.characterInfo->ATK, 1000);
}

TEST(Passives, CountRelatedAllies) {
    BattleGround ground;
    auto& hero = ground.hero<PassiveScript>(1100, 10, 0);
    ground.hero(28500, 10, 1);
    ground.hero(28500, 10, 2);
    ground.hero(28500, 10, 3).characterInfo->HP = 0;
    auto& passive = *hero.object().component<PassiveScript>();
    passive.Type = PassiveScript::PassiveType::Kinship_AttackPointUp;
    passive.Kinship = PassiveScript::KinshipType::Job;
    passive.Amount = 0.05f;
    hero.characterInfo->ATK = 1000;
    ground.begin(true);
    World::frame(1.0 / 60);
    EXPECT_EQ(hero.characterInfo->ATK, 1100);
}

} // namespace
} // namespace game
