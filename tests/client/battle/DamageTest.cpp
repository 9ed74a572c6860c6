/*
 * Checks the rules of battle with numbers that can be worked out by hand. The first two tests ask
 * `BattleConstants` directly for the factors of defence and elements. The others use `Rules`,
 * which sets up one hero and one monster with round stats, and mostly go through a table: prepare
 * the units, make one hit, heal or status, and compare. All cases of a table share the same two
 * units, so each case must first reset what an earlier one has changed.
 */
#include <functional>

#include <gtest/gtest.h>

#include "client/battle/skills/Skill_Attack.h"
#include "client/battle/units/BattleConstants.h"
#include "tests/client/battle/BattleGround.h"

namespace game {
namespace {

using enum PROPERTY_TYPE;

// The rules of damage, healing and stats, compared with values calculated by hand.

TEST(Defence, LetsAShareOfTheDamagePass) {
    // The share falls quickly at first and more slowly later: the first 1000 points stop 29% for a
    // monster, the next 1000 only 14% more. Defence below 0 does not raise the damage above 1. At
    // 10000 a monster takes nothing, while a hero still takes a tenth.
    struct {
        int defence;
        float monster, hero;
    } cases[] = {{-500, 1, 1},         {0, 1, 1},        {1000, 0.71f, 0.74f}, {2000, 0.57f, 0.61f},
                 {5000, 0.29f, 0.36f}, {10000, 0, 0.1f}, {20000, 0, 0}};
    for (auto& [defence, monster, hero] : cases) {
        EXPECT_FLOAT_EQ(BattleConstants::GetDEF(defence, true), monster) << defence;
        EXPECT_FLOAT_EQ(BattleConstants::GetDEF(defence, false), hero) << defence;
    }
}

TEST(Elements, StrengthenOrWeakenAttacks) {
    BattleGround ground;
    constexpr auto dungeon = WORLD_TYPE::DUNGEON, soul = WORLD_TYPE::SOUL;
    // `added` helps only an attacker with the advantage, and `reduced` counts only against one at
    // a disadvantage: forest against water with both at 0.1 gives 1.3, not 1.2. Light and dark are
    // each strong against the other, so there both count: 1.2 + 0.1 - 0.1 = 1.2.
    struct {
        WORLD_TYPE world;
        int act;
        PROPERTY_TYPE attacker, target;
        float added, reduced, factor;
    } cases[] = {
        {dungeon, 1, Forest, Water, 0, 0, 1.2f},
        {dungeon, 1, Fire, Water, 0, 0, 0.8f},
        {dungeon, 1, Water, Water, 0, 0, 1},
        {dungeon, 1, None, Water, 0, 0, 0},
        {dungeon, 1, Forest, Water, 0.1f, 0, 1.3f},
        {dungeon, 1, Fire, Water, 0, 0.1f, 0.7f},
        {dungeon, 1, Forest, Water, 0.1f, 0.1f, 1.3f},
        {dungeon, 1, Light, Dark, 0.1f, 0, 1.3f},
        {dungeon, 1, Light, Dark, 0, 0.1f, 1.1f},
        {dungeon, 1, Dark, Light, 0.1f, 0.1f, 1.2f},
        // In the soul dungeon, the act's own element matters more: water in act 2, dark from act 5 on.
        {soul, 2, Water, Forest, 0, 0, 0.5f},
        {soul, 2, Forest, Water, 0, 0, 2},
        {soul, 2, Water, Water, 0, 0, 1},
        {soul, 2, Light, Dark, 0, 0, 1.2f},
        {soul, 9, Light, Dark, 0, 0, 2},
        {soul, -1, Fire, Water, 0, 0, 0.8f},
    };
    for (auto& [world, act, attacker, target, added, reduced, factor] : cases) {
        // `GetATKBuff` isn't told the world or the act, so they have to be set here before the
        // call. An act of -1 in the soul dungeon falls back to the ordinary factors.
        ground.entry.world = world;
        ground.entry.Act = act;
        EXPECT_FLOAT_EQ(BattleConstants::GetATKBuff(attacker, target, added, reduced), factor)
            << enumText(world) << act << " " << enumText(attacker) << " against " << enumText(target);
    }
}

// A hero and a monster, who do nothing by themselves.
class Rules : public testing::Test {
protected:
    // Replaces the stats from the tables with round ones, so that the expected numbers don't
    // change when the game is balanced anew. `begin` comes first, and the last frame lets the
    // units take over the new values.
    void SetUp() override {
        ground.begin(true);
        for (auto* unit : {&hero, &enemy}) {
            CharacterStatInfo& stats = *unit->characterInfo;
            stats.HP = stats.HPMaximum = 10000;
            stats.ATK = stats.DEF = 1000;
            stats.AtkSpeed = stats.MoveSpeed = 1;
            stats.CriRate = stats.ResistRate = stats.AccuracyRate = stats.RecoveryRate = 0;
            // A critical hit does 1.5 times the damage. With `CriRate` at 0 it happens only where
            // a test asks for it.
            stats.CriDmgRate = 0.5f;
            stats.addPropValue1 = stats.decPropValue2 = 0;
            stats.Type = Water;
            unit->bTutorialControl = unit->ignore_obstacle = true;
        }
        World::frame(1.0 / 30);
    }
    // `None` is skipped, so a table can leave its second status out. The 60 seconds are longer
    // than any of these tests lets pass.
    void give(PlayerController& unit, EffectType type, float amount) {
        if (type != EffectType::None) unit.Status.ActiveStatus(type, amount, 60, hero);
    }
    static void clear(PlayerController& unit) {
        unit.Status.Clear();
        // Works out the stats again without letting time pass, so nothing of the old statuses is
        // left for the next case.
        unit.StatusProcess(0);
    }

    // Must be declared before the two units, since members are initialized in this order and both
    // are made by `ground`.
    BattleGround ground;
    PlayerController& hero = ground.hero<Skill_Attack>(1100, 10, 0);
    PlayerController& enemy = ground.monster(900100, 10, 0);
};

TEST_F(Rules, AnAttackHasItsElementItsLuckAndASmallVariance) {
    // The factors multiply: fire against water with a critical hit gives 1000 * 0.8 * 1.5 = 1200.
    // `NotCritical` wins even over a critical rate of 1. An attacker without an element keeps his
    // 1000, although `GetATKBuff` gives 0 for him.
    struct {
        PROPERTY_TYPE attacker;
        float critical;
        int exInfo;
        bool heals;
        float damage;
    } cases[] = {{Water, 0, 0, false, 1000}, {Forest, 0, 0, false, 1200},
                 {Fire, 1, 0, false, 1200},  {Water, 1, 0, false, 1500},
                 {None, 0, 0, false, 1000}, // no element, like heroes who only serve to train others
                 {None, 0, 0, true, 1000},   {Water, 1, HitInfo::NotCritical, false, 1000}};
    for (auto& [attacker, critical, exInfo, heals, damage] : cases) {
        hero.characterInfo->Type = attacker;
        hero.characterInfo->CriRate = critical;
        // The variance is random, so one try would prove little. Each hit may differ by 2.5%, and
        // the rest of the tolerance is for rounding.
        for (int i = 0; i < 20; i++) {
            HitInfo hit(hero, enemy, 1000);
            hit.exInfo = exInfo;
            EXPECT_NEAR(hero.ModifyAttack(hit, heals).Damage, damage, damage * 0.0251f) << enumText(attacker);
        }
    }
}

TEST_F(Rules, SomeHitsIgnoreDefence) {
    // A defence of 1000 lets 71% pass, hence 710. Ignoring half of it gives 810 and not 855, the
    // middle between 710 and 1000, because the effect of defence is not linear.
    struct {
        bool ignores;
        float share;
        int lost;
    } cases[] = {{false, 1, 710}, {true, 0.5f, 810}, {true, 1, 1000}};
    for (auto& [ignores, share, lost] : cases) {
        HitInfo hit(hero, enemy, 1000);
        hit.IgnoreDefPoint = ignores;
        hit.IgnoreDefPointAmount = share;
        EXPECT_EQ(enemy.ModifyHit(hit).Damage, lost);
    }
}

TEST_F(Rules, StatusesChangeStatsWithinTheirLimits) {
    using enum EffectType;
    PlayerController& unit = enemy;
    const auto attack = [&] { return static_cast<float>(unit.AttackPoint()); };
    const auto defence = [&] { return static_cast<float>(unit.DefPoint()); };
    const auto attackSpeed = [&] { return unit.ModifyAttackSpeed(4); };
    const auto runSpeed = [&] { return unit.ModifyRunSpeed(1); };
    // `value` is a function because the stat has to be read after the statuses of the case are
    // given, not when the table is built.
    struct {
        EffectType first;
        float firstAmount;
        EffectType second;
        float secondAmount;
        std::function<float()> value;
        float expected;
    } cases[] = {
        {AttackPointUp, 0.3f, AttackPointDown, 0.5f, attack, 800},
        {AttackPointDown, 1.5f, EffectType::None, 0, attack, 0},
        {DefPointDown, 1.5f, EffectType::None, 0, defence, 0},
        {DefPointUp, 20, EffectType::None, 0, defence, 10000},
        {AttackSpeedUp, 1, EffectType::None, 0, attackSpeed, 6},
        {AttackSpeedDown, 0.9f, EffectType::None, 0, attackSpeed, 0.8f},
        {MoveSpeedDown, 0.9f, EffectType::None, 0, runSpeed, 0.2f},
        {MoveSpeedUp, 0.4f, MoveSpeedDown, 0.1f, runSpeed, 1.3f},
        {MoveSpeedUp, 3, EffectType::None, 0, runSpeed, 2},
        {CriticalUp, 0.2f, CriticalDown, 0.5f, [&] { return unit.CRI_RATE(); }, -0.3f},
        {ResistUp, 20, ResistDown, 5, [&] { return unit.Resist(); }, 15},
        {HitRateUp, 20, HitRateDown, 25, [&] { return unit.HitRate(); }, -5},
        {TakeHealUp, 0.2f, TakeHealDown, 0.5f, [&] { return unit.RecoveryRate(); }, 0},
    };
    for (auto& [first, firstAmount, second, secondAmount, value, expected] : cases) {
        clear(unit);
        give(unit, first, firstAmount);
        give(unit, second, secondAmount);
        EXPECT_NEAR(value(), expected, 1e-5f) << enumText(first);
    }
}

TEST_F(Rules, HealsGrowShrinkAndHurt) {
    struct {
        EffectType first, second;
        float recovery;
        int value, gained;
    } cases[] = {{EffectType::None, EffectType::None, 0.2f, 1000, 1200},
                 {EffectType::None, EffectType::None, 0.25f, 3, 3}, // 3.75 is rounded down
                 {EffectType::None, EffectType::None, 0, 9000, 5000}, // up to the full health
                 {EffectType::NotHeal, EffectType::None, 0.2f, 1000, 0},
                 {EffectType::Stone, EffectType::None, 0, 1000, 0},
                 {EffectType::Curse, EffectType::None, 0, 800, -400}, // the heal becomes damage, and ignores defence
                 {EffectType::Curse, EffectType::DamageAbsorb, 0, 800, -400},
                 {EffectType::Curse, EffectType::ExchangeDamage, 0, 800, 0}};
    for (auto& [first, second, recovery, value, gained] : cases) {
        clear(enemy);
        enemy.characterInfo->HP = 5000;
        enemy.characterInfo->RecoveryRate = recovery;
        // Each status gets the amount 0.5. For `Curse` this means that half of the heal is lost as
        // health: 800 * 0.5 = 400.
        give(enemy, first, 0.5f);
        give(enemy, second, 0.5f);
        HITReportInfo heal;
        heal.value = value;
        enemy.OnHeal(heal, true);
        EXPECT_EQ(enemy.HP() - 5000, gained) << enumText(first) << " " << value;
    }
}

TEST_F(Rules, RunesReflectDamageAndGiveLifeWithoutASign) {
    PlayerController& victim = enemy;
    // Both shares are taken from the 710 that the victim really loses, not from the 1000 of the
    // attack: 10% is 71, 20% is 142, and both together give 142 - 71 = 71.
    const struct {
        float reflects, drinks, reflectsBack;
        // `change`: health that the attacker gains or loses by a blow that takes 710 from the victim.
        int exInfo, change;
    } cases[] = {{0, 0, 0, 0, 0},
                 {0.1f, 0, 0, 0, -71},
                 {0.1f, 0, 0.5f, 0, -71}, // reflected damage is not reflected again
                 {0.1f, 0, 0, HitInfo::InvaildReflection, 0},
                 {0, 0.2f, 0, 0, 142},
                 {0.1f, 0.2f, 0, 0, 71}};
    for (auto& [reflects, drinks, reflectsBack, exInfo, change] : cases) {
        // At half health the hero has room to gain as well as to lose.
        hero.characterInfo->HP = 5000;
        victim.characterInfo->HP = 10000;
        victim.characterInfo->reflectionRate = reflects;
        hero.characterInfo->bloodsuckingRate = drinks;
        hero.characterInfo->reflectionRate = reflectsBack;
        // Earlier cases have left their numbers on the screen, and the last check expects exactly
        // one.
        ground.screen->damage.clear();
        HitInfo hit(hero, victim, 1000);
        hit.exInfo = exInfo;
        victim.OnHit(hit);
        // The exact number 10000 - 710 is possible because `OnHit` gets a finished hit. The
        // variance comes from `ModifyAttack`, which is not called here.
        EXPECT_EQ(victim.HP(), 9290);
        EXPECT_EQ(hero.HP(), 5000 + change) << reflects << " " << drinks;
        EXPECT_EQ(ground.screen->damage.size(), 1u) << "only the blow itself is shown";
    }
}

TEST_F(Rules, SkillsChargeFasterOrSlower) {
    auto& skill = *hero.object().component<Skill_Attack>();
    skill.Cost = 1000;
    // `gained` is the charge after one second, 1 - down + up, but at least 0. The limit applies to
    // the sum: 1 - 1.2 + 0.5 = 0.3, and not 0 + 0.5.
    struct {
        float down, up, gained;
    } cases[] = {{0, 0, 1}, {0.5f, 0.3f, 0.8f}, {1.2f, 0, 0}, {1.2f, 0.5f, 0.3f}};
    for (auto& [down, up, gained] : cases) {
        clear(hero);
        if (down > 0) give(hero, EffectType::SkillCostDown, down);
        if (up > 0) give(hero, EffectType::SkillCostUp, up);
        skill.SetSkillTime(0);
        World::run(60, 1.0 / 60);
        // The tolerance is a little more than one frame of 1/60 second, about 0.017.
        EXPECT_NEAR(skill.skillTime, gained, 0.021f) << down << " " << up;
    }
}

TEST_F(Rules, MonstersTurnToWhomTheyMindMost) {
    auto &tank = ground.hero(28500, 10, 1), &healer = ground.hero(28500, 10, 2);
    World::frame(1.0 / 30);
    hero.AggroValue = 6;
    tank.AggroValue = 7;
    healer.AggroValue = 3;
    enemy.bTutorialControl = false;
    // Lets one unit provoke the enemy and returns whom the enemy then minds. The enemy remembers
    // this between calls, so the order of the checks below matters.
    auto targetAfter = [&](PlayerController& attacker) {
        enemy.TryAggroTarget(&attacker.object(), false);
        return enemy.LastAggroTarget.get();
    };
    // The healer has the lowest value, 3, but is taken as there is no rival yet. Then the hero
    // with 6 replaces him, the healer can't win the enemy back, and the tank with 7 replaces the
    // hero.
    EXPECT_EQ(targetAfter(healer), &healer.object());
    EXPECT_EQ(targetAfter(hero), &hero.object());
    EXPECT_EQ(targetAfter(healer), &hero.object());
    EXPECT_EQ(targetAfter(tank), &tank.object());
    enemy.OnSkillAggro(&healer.object()); // a taunt overrides everything
    EXPECT_EQ(targetAfter(tank), &healer.object());
    EXPECT_EQ(enemy.selectedTarget.get(), &healer.object());
}

// ---- Paths ----

TEST_F(Rules, AUnitFindsItsOwnWayAroundOthers) {
    // `SetUp` lets the units ignore obstacles, so this must be undone or no path would ever be
    // blocked.
    hero.ignore_obstacle = enemy.ignore_obstacle = false;
    hero.transform().setPosition({-4, 0, 0});
    enemy.transform().setPosition({0, 0, 0});
    // Without this the hero would be an obstacle to himself, as his path starts in his own circle.
    const PlayerController::Ignored own{&hero.object()};
    hero.moveTargetPos = {4, 0, 0};
    EXPECT_TRUE(hero.CheckIntersectLineCircle({-4, 0, 0}, {4, 0, 0}, hero.move_radius(), own));
    // The same path moved aside by 3 passes the enemy without touching him.
    EXPECT_FALSE(hero.CheckIntersectLineCircle({-4, 0, 3}, {4, 0, 3}, hero.move_radius(), own));
    // A path that lies inside the circle of a unit does not cross it.
    EXPECT_FALSE(hero.CheckIntersectLineCircle({-0.5f, 0, 0}, {0.5f, 0, 0}, hero.move_radius(), own));
    // The hero asks for a step of 1 straight ahead and gets a point just as far away, but in
    // another direction.
    const Vector3 beside = hero.CheckAllIntersectLineCircle({-4, 0, 0}, {-3, 0, 0}, own, true, 20, 5);
    EXPECT_NEAR(distance(beside, {-4, 0, 0}), 1, 1e-4f);
    const Vector3 along = (beside - Vector3{-4, 0, 0}).normalized();
    // Following the new direction for 8, the whole length of the way from -4 to 4, must lead past
    // the enemy.
    EXPECT_FALSE(hero.CheckIntersectLineCircle({-4, 0, 0}, Vector3{-4, 0, 0} + along * 8, hero.move_radius(), own));
}

} // namespace
} // namespace game
