// What a hit does to its victim. PlayerController::OnHit takes these steps:
//   ModifyHit                     applies the defence, and reflects damage
//   useUpShield, healByStatuses   remove damage, or turn it into healing
//   passToOnDamage                lets OnDamage (UnitHealth.cpp) take the hit points
//   countHit, applyRunes          count the damage, reflect a share of it, and heal the attacker
//   React, SetHitState            the victim flinches, falls or flies
#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/signs/BattleDisplay.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/statuses/Modifier.h"
#include "client/battle/units/BattleConstants.h"
#include "client/battle/units/ProjectileController.h"
#include "client/battle/units/StatusRules.h"
#include "client/battle/units/StoryFight.h"
#include "client/presentation/BreakableObject.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/motion/Animator.h"

namespace game {

// ---- Defence and reflection ----

static void defend(PlayerController& unit, HitInfo& hit) {
    int defence = unit.DefPoint();
    if (defence < 0 || hit.IgnoreDefPoint)
        defence = hit.IgnoreDefPointAmount >= 1 ? 0 : defence - share(defence, hit.IgnoreDefPointAmount);
    const bool isInBattle = Battle::Current() && Battle::BATTLE_INFO();
    const bool isMonster = isInBattle && unit.object().tag() == names::Monster && !Battle::ArenaMode();
    const float passed = BattleConstants::GetDEF(defence, isMonster) * static_cast<float>(hit.Damage);
    hit.Damage = std::max(0, cutToInt(passed));
}

// Hurts the attacker by the share `rate` of the damage. This calls OnDamage instead of OnHit, so that the attacker
// cannot reflect the damage again.
static void reflect(PlayerController& unit, const HitInfo& hit, int damage, float rate, bool isSilent) {
    if (!hit.Attacker || (hit.exInfo & HitInfo::InvaildReflection) || hit.Attacker.get() == &unit) return;
    HITReportInfo report;
    report.value = share(damage, rate);
    report.SkillEffect = EffectType::DamageReflection;
    report.AttakerInfo = unit.ReportID();
    report.isSilent = isSilent;
    hit.Attacker->OnDamage(report, {.startsDeath = true, .isReflected = true});
}

HitInfo PlayerController::ModifyHit(HitInfo hit) {
    defend(*this, hit);
    // The damage to a petrified unit is removed before it could be reflected or passed on to linked units.
    if (IsStone()) {
        hit.Damage = hit.FixedDamage = 0;
        hit.bForceDamageMotion = false;
    }
    if (const auto reflection = Status[EffectType::DamageReflection]; reflection.isActive) {
        // If a hero reflects damage, the number isn't shown: over the attacker, it would look like a weak attack by the
        // hero.
        const bool isSilent = isStoryHero(*this);
        reflect(*this, hit, added(hit.Damage, hit.FixedDamage), reflection.Amount, isSilent);
    }
    for (size_t i = 0; i < modifiers.size(); i++) hit = modifiers[i]->OnHit(*this, hit);
    return hit;
}

// ---- Taking a hit ----

static bool isHealingShot(const HitInfo& hit) {
    auto* flight = hit.Projectile ? hit.Projectile->component<ProjectileController>() : nullptr;
    return flight && flight->HealMode;
}

// Turns damage into healing if the victim has one of two statuses: ExchangeDamage heals the victim instead of hurting
// it, and Bleed heals the attacker by a share of the damage.
static void healByStatuses(PlayerController& unit, HitInfo& hit) {
    const auto bleeding = unit.Status[EffectType::Bleed];
    if (unit.Has(EffectType::ExchangeDamage)) {
        const bool keepsFixed = unit.IsWorldBoss();
        const int healed = healInstead(unit, added(hit.Damage, keepsFixed ? 0 : hit.FixedDamage));
        if (healed > 0 && unit.object().tag() == names::Player) UnitWords::tellHealing(unit);
        hit.Damage = 0;
        if (!keepsFixed) hit.FixedDamage = 0;
        hit.bNoDamageInfo = true;
    }
    if (bleeding.isActive && !(hit.exInfo & HitInfo::CurseDamage) && hit.Attacker && !hit.Attacker->IsDead()) {
        HITReportInfo heal;
        heal.value = share(added(hit.Damage, hit.FixedDamage), bleeding.Amount);
        heal.SkillEffect = EffectType::Bleed;
        heal.AttakerInfo = unit.ReportID();
        hit.Attacker->OnHeal(heal);
    }
}

static void countHit(PlayerController& unit, const HitInfo& hit) {
    CharacterStatInfo &dealt = *hit.Attacker->characterInfo, &taken = *unit.characterInfo;
    auto add = [&](int& sum) { sum = roundToInt(static_cast<double>(sum) + hit.Damage); }; // without overflow
    if (hit.bSkill) {
        for (auto& skill : hit.Attacker->skills)
            if (skill && static_cast<int>(skill->id()) == hit.ExtraParam) skill->damageDealt += hit.Damage;
        add(dealt.xdata_2);
        dealt.xdata2_count++;
        add(taken.xdata_4);
        taken.xdata4_count++;
        return;
    }
    add(dealt.xdata);
    dealt.xdata_count++;
    if (dealt.xdata_sample.size() < 30) dealt.xdata_sample.push_back(hit.Damage);
    add(taken.xdata_3);
    taken.xdata3_count++;
}

// The victim's runes reflect damage, and the attacker's runes heal the attacker. The screen doesn't show this, since it
// happens at every hit.
static void applyRunes(PlayerController& unit, const HitInfo& hit) {
    if (!hit.Attacker || hit.Attacker.get() == &unit || (hit.exInfo & HitInfo::CurseDamage)) return;
    const CharacterStatInfo &struck = *unit.characterInfo, &striker = *hit.Attacker->characterInfo;
    if (struck.reflectionRate > 0) reflect(unit, hit, hit.Damage, struck.reflectionRate, true);
    if (striker.bloodsuckingRate <= 0 || unit.IsImmune(EffectType::Blood)) return;
    HITReportInfo heal;
    heal.value = share(hit.Damage, striker.bloodsuckingRate);
    heal.SkillEffect = EffectType::Blood;
    heal.AttakerInfo = hit.Attacker->ReportID();
    heal.isSilent = true;
    hit.Attacker->OnHeal(heal);
}

// Breaks scenery beside the victim of a skill. This has no influence on the fight.
static void breakScenery(const PlayerController& unit) {
    constexpr float beside = 0.8f; // metres from the victim's body
    for (BreakableObject& thing : componentsOf<BreakableObject>())
        if (distance(thing.transform().position(), unit.LandPosition()) <= beside + unit.move_radius())
            thing.OnDamage();
}

// A hit uses up a charge of the shield. If that was the last one, OnDamage finds no shield any more, so the damage is
// removed here. bSkill makes React() treat a plain hit like that of a skill: it may still push the unit back, but it
// doesn't stun.
static void useUpShield(PlayerController& unit, HitInfo& hit) {
    unit.Status.DecAmount(EffectType::Shield, 1);
    hit.Damage = 0;
    if (!unit.IsWorldBoss()) hit.FixedDamage = 0;
    hit.bSkill = true;
    hit.bForceDamageMotion = false;
    hit.Accuracy = 0;
    unit.object().send("OnShield", hit);
}

// Passes the damage to OnDamage, and returns the health that the unit has really lost.
static int passToOnDamage(PlayerController& unit, const HitInfo& hit) {
    const int before = unit.HP();
    // Nothing reads the type DamageReflection here.
    HITReportInfo report = hit.Report(hit.Damage, EffectType::DamageReflection);
    report.fixedDamage = hit.FixedDamage;
    unit.OnDamage(report, {.isShown = !hit.bNoDamageInfo,
                           .isCritical = hit.bCritical,
                           .limit = unit.DamageLimit(),
                           .exInfo = unit.IsWorldBoss() ? 0 : hit.exInfo});
    return std::max(0, before - unit.HP());
}

// Multiplies the strength of the status Addicted, which this hit has caused, by the damage of the hit.
static void scaleAddiction(PlayerController& unit, const HitInfo& hit) {
    PlayerController* addicted = unit.Has(EffectType::StatusReflection) ? hit.Attacker.get() : &unit;
    if (addicted && addicted->Has(EffectType::Addicted))
        addicted->Status.ModifyStatusAmount(EffectType::Addicted, static_cast<float>(hit.Damage));
}

void PlayerController::OnHit(HitInfo hit) {
    if (IsDead()) return;
    if (!bMoveState) SetStayMode(false);
    hit = ModifyHit(hit);
    if (isHealingShot(hit)) {
        OnHeal(hit.Report(hit.Damage, EffectType::None));
        return React(hit);
    }
    const Battle* battle = battleScript();
    if (battle && !battle->IsPlaying()) return;
    if (hit.bSkill) breakScenery(*this);
    if (hit.Attacker) LastAttacker = hit.Attacker;

    if (Has(EffectType::Shield)) useUpShield(*this, hit);
    if (hit.ForcePushPower.length() > 0) SetPushPower(hit.ForcePushPower, false);
    healByStatuses(*this, hit);
    hit.Damage = passToOnDamage(*this, hit);
    if (hit.exInfo & HitInfo::AddictedPostDamage) scaleAddiction(*this, hit);
    if (hit.Attacker) countHit(*this, hit);
    applyRunes(*this, hit);
    if (curStateName == "Idle" && !IsDead() && !bTutorialControl) return SetFreeze(0.1f, false);

    const bool mayTurn =
        Battle::ArenaMode() || (object().tag() == names::Monster && (IsWorldBoss() || curStateName != "FirstGoInside"));
    if (hit.Attacker && mayTurn && !IsFear()) TryAggroTarget(&hit.Attacker->object(), false);
    if (battle && battle->AILogEnable)
        log::info("[=ATK=]{0} >> {1}({2})", hit.Attacker ? hit.Attacker->object().name() : "", object().name(),
                  hit.Damage);
    React(hit);
}

// ---- Reaction ----

static void pushBack(PlayerController& unit, const HitInfo& hit, float strength) {
    Vector3 source;
    if (hit.Projectile) source = hit.Projectile->transform().position();
    else if (hit.Attacker) source = hit.Attacker->transform().position();
    unit.SetPushPower((unit.transform().position() - source).normalized() * strength, false);
}

// Lets the unit resist the hit, and returns whether it flinches, falls or flies. A unit that resists a skill is only
// pushed back.
static bool resistOrMove(PlayerController& unit, HitInfo& hit) {
    const bool isFall = hit.Type != HitInfo::DamageType::Hit;
    const bool isImmune = isFall && unit.IsImmune(ImmuneType::Knockback);
    if (!hit.bSkill && !isFall) return true;
    const bool lands = hit.Attacker && !unit.CheckAccuracy_Crush(hit.Attacker->HitRate(), false) &&
                       !unit.Has(EffectType::StatusBarrier);
    if (lands && isImmune && unit.hud && hit.bUseHitEffect) unit.hud->OnImmune(unit, ImmuneType::Knockback);
    if (!hit.bSkill) {
        if (!lands || isImmune) hit.Accuracy = 0;
        return lands && !isImmune;
    }
    if (lands && unit.IsImmune(ImmuneType::Stun)) hit.bStun = false;
    hit.Accuracy = lands && !isImmune ? 1.0f : 0.0f;
    if (lands && !isImmune) return true;
    if (lands) hit.bStun = false;
    if (hit.Attacker) pushBack(unit, hit, hit.Power);
    return false;
}

void PlayerController::React(HitInfo hit) {
    bool moves = false;
    if (HitMotionFilter(hit)) {
        moves = resistOrMove(*this, hit);
    } else {
        if (hit.bSkill) hit.Accuracy = 1;
        else if (hit.bStun) ActiveStatus(hit.Attacker, EffectType::Stun, 1, hit.StunLength, {.accuracy = Resist()});
        if (IsFrozen() && hit.forceDirection == eForceDirection::Direction_Relative_Back)
            pushBack(*this, hit, hit.Power * 2);
    }
    const bool wasHeld = IsAirHolding(), wasAsleep = IsSleep();
    if (wasAsleep) Status.ClearStatus(EffectType::Sleep);
    bool forceHitMotion = false;
    if (moves || wasHeld) {
        if (IsImmune(ImmuneType::Knockback)) hit.Type = HitInfo::DamageType::Hit;
        forceHitMotion = !IsFallDown;
    }
    if (IsWorldBoss()) forceHitMotion |= IsGroggy() || (wasAsleep && !IsFallDown);
    SetHitState(hit, forceHitMotion);
    if (hit.Attacker) hit.Attacker->object().send("OnVictimDamage", hit);
}

bool PlayerController::HitMotionFilter(const HitInfo& hit) {
    const bool isInMotion = bHitMotion_Die || bHitMotion_Crush || bHitMotion_Hit || curStateName == "Hit";
    if (isInMotion && !hit.bSkill && curStateName != "GoInside" && curStateName != "EscapeJam" && !IsPlayingSkill())
        return false;
    if (IsStone() || IsFrozen()) return false;
    if (hit.Attacker && hit.Attacker.get() == this && !(hit.exInfo & HitInfo::CurseDamage)) return true;
    if (hit.Type != HitInfo::DamageType::Hit) return true;
    if (curStateName == "Attack" || curStateName == "Hit" || IsPlayingSkill()) return false;
    if (animator && animator->flag(names::Move)) return false;
    return (hit.bSkill || hit.bCritical) && (IsGroggy() || IsSleep() || IsAirHolding());
}

void PlayerController::SetHitState(HitInfo hit, bool forceHitMotion) {
    if (forceHitMotion || HP() <= 0) {
        if (IsDead())
            for (auto* effect : {&Marker, &floorCondition})
                if (*effect) (*effect)->hide();
        return SetState(Hit(hit));
    }
    const bool isStill = IsFrozen() && hit.forceDirection == eForceDirection::Direction_Relative_Back;
    if (hit.bSkill && hit.Type == HitInfo::DamageType::Hit && hit.Attacker && !isStill) SetPushPowerInfo(hit);
    if (!hit.bNoFreeze) SetFreeze(0.1f, false);
}

void PlayerController::OnAllyHit(HitInfo hit) {
    if (hit.Attacker) hit.Attacker->object().send("OnAllyDamage", hit);
}

} // namespace game
