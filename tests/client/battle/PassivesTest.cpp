// All kinds of passive skills, in small fights.
#include <gtest/gtest.h>

#include "client/battle/Skill.h"
#include "client/battle/dangers/Sleeper.h"
#include "client/battle/units/PassiveModifiers.h"
#include "client/battle/units/PassiveScript.h"
#include "client/presentation/ParticleTerminator.h"
#include "engine/base/Number.h"
#include "engine/core/Template.h"
#include "tests/client/battle/BattleGround.h"

namespace game {
namespace {

using Kind = PassiveScript::PassiveType;
using StackType = PassiveStack::StackType;

// The hero has the passive skill. An ally stands beside him, and two enemies in front of them. No unit acts by itself.
// Each has 1000 health, an attack of 100 and no defence.
class PassiveFight : public testing::Test {
public:
    // Run this after the test has set the skill's fields, unless it changes them on purpose during
    // the fight. With all rates at zero, chance plays no part: nothing is critical by luck.
    // CriDmgRate still matters once a test forces a critical hit, which then does 100 * 1.5 = 150.
    void begin() {
        for (auto* unit : {&hero, &ally, &enemy, &other}) {
            CharacterStatInfo& stats = *unit->characterInfo;
            stats.HP = stats.HPMaximum = 1000;
            stats.ATK = 100;
            stats.DEF = 0;
            stats.CriRate = stats.ResistRate = stats.AccuracyRate = stats.RecoveryRate = 0;
            stats.CriDmgRate = 0.5f;
            stats.AtkSpeed = stats.MoveSpeed = 1;
            stats.Type = PROPERTY_TYPE::None;
            unit->bTutorialControl = unit->ignore_obstacle = unit->ignoreStartPosition = true;
        }
        ground.begin(true);
        World::frame(1.0 / 60);
    }
    // Takes the two steps of an attack in order. ModifyAttack() on the hero lets his passive skill
    // and modifiers change the hit, then OnHit() makes the enemy suffer it.
    void strike(bool isSkill = false) {
        HitInfo hit(hero, enemy, hero.AttackPoint());
        hit.bSkill = isSkill;
        enemy.OnHit(hero.ModifyAttack(hit, false));
    }
    // Skips ModifyAttack(), so the enemy's own critical rate has no say and the hit arrives with
    // exactly this damage.
    void suffer(int damage) { hero.OnHit({enemy, hero, damage}); }
    void burn(int damage) { // damage without a hit
        HITReportInfo report;
        report.value = damage;
        hero.OnDamage(report, {.startsDeath = true});
    }
    // Only tells the passive skill of a heal. The ally's health stays as it is, so seen() shows
    // nothing but the skill's answer.
    void heal(bool isSkill) {
        HitInfo heal(hero, ally, 10);
        heal.bSkill = isSkill;
        passive.OnHealTarget(heal);
    }
    void give(EffectType status) { hero.ActiveStatus(hero, status, 1, 5); }

    // Returns each unit's change of health, rounded to tens, and its statuses, as in "hero -100 AttackPointUp".
    std::string seen() {
        // Time passes before the units are read, so each call also moves the fight on by two
        // frames.
        for (int frame = 0; frame < 2; frame++) World::frame(1.0 / 60);
        std::vector<std::string> units;
        for (auto [name, unit] : {std::pair("hero", &hero), {"ally", &ally}, {"enemy", &enemy}, {"other", &other}}) {
            std::string own;
            // The rounding hides small changes: a unit at 996 gives -0.4, which becomes 0 and is
            // left out.
            const int change = 10 * roundToInt(static_cast<float>(unit->HP() - 1000) / 10);
            if (change != 0) own += format(" {0}", change);
            for (auto& status : unit->Status.GetStatusList())
                if (status.isActive) own += " " + std::string(enumText(status.type));
            // A unit with neither a change nor an active status is not named. An empty result
            // therefore means that nobody shows any effect.
            if (!own.empty()) units.push_back(name + own);
        }
        return joined(units, ", ");
    }

    // Must stay the first member, since the references below are initialised from it in the order
    // of their declaration. For the same reason `hero` comes before `passive` and `stack`, which
    // are looked up on his object.
    BattleGround ground;
    PlayerController& hero = ground.hero<PassiveScript, PassiveStack>(1100, 10, 0);
    PlayerController& ally = ground.hero(28500, 10, 1);
    PlayerController& enemy = ground.monster(900100, 10, 0);
    PlayerController& other = ground.monster(900100, 10, 1);
    PassiveScript& passive = *hero.object().component<PassiveScript>();
    PassiveStack& stack = *hero.object().component<PassiveStack>();
};

// ---- Statuses that follow from what the hero does or suffers ----

struct Reaction {
    // Becomes the last part of the test's name, so it must be unique and consist of letters and
    // digits.
    const char* name;
    Kind kind;
    EffectType status;
    // A plain function pointer: the lambdas in the table can't capture anything and get the fight
    // as their argument.
    void (*happens)(PassiveFight&);
    const char* seen;
};
class Reactions : public PassiveFight, public testing::WithParamInterface<Reaction> {};

TEST_P(Reactions, BringTheStatusToThoseWhomItConcerns) {
    const Reaction& reaction = GetParam();
    passive.Type = reaction.kind;
    // The near-death rows lie on both sides of this share: a hit of 750 leaves 250 of 1000 health,
    // and a hit of 100 leaves 900.
    passive.Amount = 0.3f;
    passive.AttackAddStatus = reaction.status;
    // The drain row depends on this number: 0.2 of a strike of 100 gives back 20 health.
    passive.AttackAddStatusAmount = 0.2f;
    begin();
    reaction.happens(*this);
    EXPECT_EQ(seen(), reaction.seen);
}

void strikes(PassiveFight& fight) { fight.strike(); }
void isStruck(PassiveFight& fight) { fight.suffer(100); }
void isStruckHard(PassiveFight& fight) { fight.suffer(750); }
// Goes through OnDamage() without any hit. A near-death skill cancels such damage when it answers,
// so the hero keeps his health here, whereas isStruckHard() costs him 750.
void burns(PassiveFight& fight) { fight.burn(750); }
// The status decides who gets it. With the same kind of skill, the good one goes to the hero or
// his side, and the bad one to the enemies.
constexpr auto good = EffectType::AttackPointUp, bad = EffectType::AttackSpeedDown;
const Reaction reactions[] = {
    {"AttackSlows", Kind::Attack_AddStatus, bad, strikes, "enemy -100 AttackSpeedDown"},
    {"AttackEncourages", Kind::Attack_AddStatus, good, strikes, "hero AttackPointUp, enemy -100"},
    {"AttackDrains", Kind::Attack_AddStatus, EffectType::Blood,
     [](PassiveFight& fight) {
         // A hero with full health would have no room for the gain. From 500 he rises to 520,
         // which is 480 short of 1000.
         fight.hero.characterInfo->HP = 500;
         fight.strike();
     },
     "hero -480, enemy -100"},
    {"AttackSlowsAll", Kind::Attack_AddStatusAll, bad, strikes, "enemy -100 AttackSpeedDown, other AttackSpeedDown"},
    {"AttackForTheOtherSide", Kind::Attack_AddStatus, bad,
     [](PassiveFight& fight) {
         // The charm has to come before the strike. The strike still does its damage, but the
         // enemy gets no status from a charmed hero.
         fight.give(EffectType::Charmed);
         fight.strike();
     },
     "hero Charmed, enemy -100"},
    {"HitSlows", Kind::Hit_AddStatus, bad, isStruck, "hero -100, enemy AttackSpeedDown"},
    {"HitOnAShield", Kind::Hit_AddStatus, bad,
     [](PassiveFight& fight) {
         // The shield must be up before the hit. It takes the whole hit, the skill doesn't answer,
         // and no active shield is left to be listed.
         fight.give(EffectType::Shield);
         fight.suffer(100);
     },
     ""},
    {"HitEncouragesAll", Kind::Hit_AddStatusAll, good, isStruck, "hero -100 AttackPointUp, ally AttackPointUp"},
    {"HitSlowsAll", Kind::Hit_AddStatusAll, bad, isStruck, "hero -100, enemy AttackSpeedDown, other AttackSpeedDown"},
    {"NearDeathNotYet", Kind::BarelyDeath_AddStatus, good, isStruck, "hero -100"},
    {"NearDeath", Kind::BarelyDeath_AddStatus, good, isStruckHard, "hero -750 AttackPointUp"},
    {"NearDeathOnce", Kind::BarelyDeath_AddStatus, good,
     [](PassiveFight& fight) { // only the second burn hurts the hero: the passive skill cancels the first
         // Two burns that both counted would take 1500, more than the hero has. The expected loss
         // of 750 shows that exactly one was cancelled.
         fight.burn(750);
         fight.burn(750);
     },
     "hero -750 AttackPointUp"},
    {"NearDeathForAll", Kind::BarelyDeath_AddStatusAll, good, isStruckHard,
     "hero -750 AttackPointUp, ally AttackPointUp"},
    {"NearDeathAgainstAll", Kind::BarelyDeath_AddStatusAll, bad, burns, "enemy AttackSpeedDown, other AttackSpeedDown"},
    {"Heal", Kind::Heal_AddStatusSelf, good, [](PassiveFight& fight) { fight.heal(false); }, "hero AttackPointUp"},
    {"HealBySkill", Kind::Heal_AddStatusSelf, good, [](PassiveFight& fight) { fight.heal(true); }, ""},
};
INSTANTIATE_TEST_SUITE_P(All, Reactions, testing::ValuesIn(reactions), [](auto& info) { return info.param.name; });

// FlyDamage is not put on the victim as a status here. It changes the type of the hit itself, and
// the skill's amount becomes the hit's power. Only the modified hit is examined, and nobody
// suffers it.
TEST_F(PassiveFight, AnAttackMayThrowItsVictim) {
    passive.Type = Kind::Attack_AddStatus;
    passive.AttackAddStatus = EffectType::FlyDamage;
    passive.AttackAddStatusAmount = 3;
    begin();
    const HitInfo hit = hero.ModifyAttack({hero, enemy, 100}, false);
    EXPECT_EQ(hit.Type, HitInfo::DamageType::FlyDamage);
    EXPECT_EQ(hit.Power, 3);
}

TEST_F(PassiveFight, SomeUnitsStandFirmOrHaveNoWeakSpot) {
    passive.Type = Kind::Strongman;
    begin();
    EXPECT_TRUE(hero.IsImmune(ImmuneType::Knockback));
    // The kind is changed in the middle of the fight, so the skill must look at Type whenever it
    // is asked.
    passive.Type = Kind::Hit_NotCritical;
    // Makes every attack of this enemy critical, so that only the hero's skill can explain a hit
    // which isn't. The same attack on the ally is the counter-check.
    enemy.characterInfo->CriRate = 1;
    EXPECT_FALSE(enemy.ModifyAttack({enemy, hero, 100}, false).bCritical);
    EXPECT_TRUE(enemy.ModifyAttack({enemy, ally, 100}, false).bCritical);
    // The hero's protection does not hold against a boss.
    enemy.characterInfo->Job = JOB_TYPE::Boss;
    EXPECT_TRUE(enemy.ModifyAttack({enemy, hero, 100}, false).bCritical);
}

TEST_F(PassiveFight, ADeadlyHitMakesSomeVanishInstead) {
    begin();
    hero.AddModifier(make<Mod_CloakingWhenEmergency>(2.0f, 60.0f));
    seen(); // lets time pass, since the hero cannot vanish at battle time 0
    // With 100 health left, a hit of 150 is deadly. The first one must leave the health untouched.
    hero.characterInfo->HP = 100;
    suffer(150);
    EXPECT_EQ(hero.HP(), 100);
    suffer(150); // kills the hero, who can vanish only once a minute
    EXPECT_TRUE(hero.IsDead());
}

// ---- Charges ----

struct ChargedStrike {
    StackType type;
    // Its meaning depends on the type: a share of attack or health for some, as 0.5, but plain
    // points of damage for FixedDamage, where 100 + 100 gives 200.
    float amount;
    int defence;
    int damage; // damage of the third strike, rounded to fifties
};
// Two strikes load the charges, the third uses them up, and the fourth is ordinary again. The
// third finds the enemy at 800 health, so half of his health is 400, while half of his maximum is
// 500. AttackPoint gives 100 * 1.5 = 150.
TEST_F(PassiveFight, TheStrikeAfterTheLastChargeIsDifferent) {
    const ChargedStrike cases[] = {{StackType::None, 0.5f, 0, 100},         {StackType::AttackPoint, 0.5f, 0, 150},
                                   {StackType::HPTarget, 0.5f, 0, 400},     {StackType::HPTargetMaximum, 0.5f, 0, 500},
                                   {StackType::ignoreDef, 1, 10000, 100},   {StackType::Critical, 0, 0, 150},
                                   {StackType::StatusEffect, 0.5f, 0, 100}, {StackType::FixedDamage, 100, 0, 200}};
    begin();
    passive.AttackAddStatus = EffectType::AttackSpeedDown;
    stack.stackCount = 2;
    for (auto& [type, amount, defence, damage] : cases) {
        SCOPED_TRACE(enumText(type));
        stack.passiveType = type;
        passive.AttackAddStatusAmount = amount;
        enemy.characterInfo->DEF = defence;
        enemy.characterInfo->HP = 1000;
        // Otherwise the slowness from the StatusEffect case would still be there in the
        // FixedDamage case after it.
        enemy.Status.Clear();
        // Each case has its own modifier and removes it at the end. Left in place, it would go on
        // acting on the strikes of the later cases.
        const auto charges = make<Mod_StackCountDamage>(passive, stack);
        hero.AddModifier(charges);
        std::vector<int> lost;
        for (int i = 0; i < 4; i++) {
            const int before = enemy.HP();
            strike(true); // strikes by skills don't count
            // Takes back the skill's damage, so that it neither enters the measured loss nor
            // lowers the health on which the HPTarget case depends.
            enemy.characterInfo->HP = before;
            strike();
            lost.push_back(50 * roundToInt(static_cast<float>(before - enemy.HP()) / 50));
            // The third strike brings the status, and nothing removes it before the fourth, hence
            // i >= 2.
            EXPECT_EQ(enemy.Has(EffectType::AttackSpeedDown), type == StackType::StatusEffect && i >= 2);
        }
        EXPECT_EQ(lost[2], damage);
        // A defence of 10000 leaves nothing of an ordinary strike after rounding. Only the charged
        // one gets through.
        const int usual = defence > 0 ? 0 : 100;
        EXPECT_EQ(lost, (std::vector{usual, usual, damage, usual}));
        hero.RemoveModifier(charges);
    }
}

TEST_F(PassiveFight, AChargedStrikeMayReachAllEnemies) {
    passive.Type = Kind::Stack_CountDamageAll;
    passive.AttackAddStatusAmount = 0.5f;
    // One charge makes every second strike special: the first does 100 to its target, the second
    // 150 to both enemies.
    stack.stackCount = 1;
    stack.passiveType = StackType::AttackPoint;
    begin();
    strike();
    EXPECT_EQ(seen(), "enemy -100");
    strike();
    EXPECT_EQ(seen(), "enemy -250, other -150");
    // The strike must leave out a sleeper: only the player's orders may wake him.
    other.object().add<Sleeper>();
    // An ordinary and a charged strike add 100 + 150 to the earlier 250, while the sleeper stays
    // at 150.
    strike();
    strike();
    EXPECT_EQ(seen(), "enemy -500, other -150 Sleep");
}

TEST_F(PassiveFight, ChargesAreARingOfLights) {
    stack.stackCount = 2;
    stack.stackEffect = loadTemplate("effects/Charge");
    begin();
    stack.Initialize();
    // Collects the direction of each light below the hero. The number of entries tells how many
    // charges are visible.
    auto shown = [&] {
        std::vector<Vector3> lights;
        for (auto* light : hero.object().allBelow<ParticleTerminator>()) lights.push_back(light->transform().forward());
        return lights;
    };
    EXPECT_EQ(shown().size(), 0u);
    stack.AddCount();
    EXPECT_EQ(shown().size(), 1u);
    // Makes three charges in all, one more than stackCount allows. The surplus one must not add a
    // light.
    for (int i = 0; i < 2; i++) stack.AddCount();
    ASSERT_EQ(shown().size(), 2u);
    EXPECT_LT(dot(shown()[0], shown()[1]), -0.99f); // opposite each other
    stack.Reset();
    // The lights may take some time to go out after Reset(), so two seconds pass before they are
    // counted.
    for (int frame = 0; frame < 120; frame++) World::frame(1.0 / 60);
    EXPECT_EQ(shown().size(), 0u);
    stack.AddCount();
    EXPECT_EQ(shown().size(), 1u);
}

// ---- Heroes of the game ----

TEST(HeroPassives, OneSkillIsReadyWhenTheFightBegins) {
    BattleGround ground;
    auto& noctelle = ground.realHero(80500, 4, 10, 0);
    ground.entry.object().keep();
    ground.screen->object().keep();
    ground.enterZone(1);
    // There may be no current battle yet while the zone is being entered, so the pointer is
    // checked first.
    const auto isPlaying = [] { return Battle::Current() && Battle::Current()->IsPlaying(); };
    // Waits ten seconds at most, so a fight that never begins can't hang the test.
    for (int frame = 0; frame < 600 && !isPlaying(); frame++) World::frame(1.0 / 60);
    World::frame(1.0 / 60);
    // Has to be an ASSERT, because the next lines access both skills by index.
    ASSERT_EQ(noctelle.skills.size(), 2u);
    EXPECT_LT(noctelle.skills[0]->skillTime, noctelle.skills[0]->Cost);
    EXPECT_GE(noctelle.skills[1]->skillTime, noctelle.skills[1]->Cost);
}

} // namespace
} // namespace game
