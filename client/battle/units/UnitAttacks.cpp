// Basic attacks, and how an attacker changes the damage of his hits.
#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/signs/BattleDisplay.h"
#include "client/battle/signs/UnitEffects.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/statuses/Modifier.h"
#include "client/battle/units/BattleConstants.h"
#include "client/battle/units/PassiveStack.h"
#include "client/battle/units/ProjectileController.h"
#include "client/battle/units/StoryFight.h"
#include "client/data/SpecialUnits.h"
#include "client/data/UtilRandom.h"
#include "engine/base/Log.h"
#include "engine/base/Number.h"
#include "engine/motion/CapsuleCollider.h"

namespace game {

// ---- Basic attacks ----

static void shoot(PlayerController& unit, int base) {
    Vector3 from = unit.transform().position();
    Quaternion turn = unit.transform().rotation();
    if (unit.projectileBone) {
        from = unit.projectileBone->transform().position();
        turn = unit.projectileBone->transform().rotation();
    } else {
        if (unit.skinCollider) from += unit.skinCollider->centre;
        from += unit.projectile->transform().localPosition();
    }
    const bool heals = unit.bHealer() && unit.attackTarget->tag() == unit.MemberTag();
    HitInfo hit(&unit, unitOf(unit.attackTarget.get()), 0);
    hit.Damage = base;
    hit = unit.ModifyAttack(hit, heals);

    Ref<Object> source = unit.projectile;
    if (heals) {
        if (!unit.projectile_heal) unit.projectile_heal = unit.projectile;
        source = unit.projectile_heal;
    } else if (std::exchange(unit.bStackPassive, false)) {
        for (auto* stack : unit.object().all<PassiveStack>()) {
            if (!stack->isEnabled()) continue;
            if (stack->projectile) source = stack->projectile;
            break;
        }
    }
    Object& shot = clone(*source, from, turn);
    if (auto* flight = shot.component<ProjectileController>(); flight && heals) flight->HealMode = true;
    hit = unit.SetSpecialStatusEffect(hit);
    if (auto* effects = unit.object().component<UnitEffects>()) effects->PlayAttackSound(false);
    shot.send("SetTarget", hit);
}

// Draws whether the hit ignores the defence. SetSpecialStatusEffect() does the same once more, so the real chance is
// higher than ignoreDefRate.
static void drawIgnoreDefence(const PlayerController& unit, HitInfo& hit) {
    if (UtilFunctions::GetRand() >= unit.characterInfo->ignoreDefRate) return;
    hit.IgnoreDefPoint = true;
    hit.IgnoreDefPointAmount = 1;
}

static void addEffects(PlayerController& unit, HitInfo& hit, int nType) {
    auto* effects = unit.object().component<UnitEffects>();
    if (!effects) return;
    if (Object* impact = effects->HitEffect(nType)) hit.ImpactEffect = impact;
    effects->PlayAttackSound(hit.bCritical);
}

static HitInfo newHit(PlayerController& unit, PlayerController* victim, int base) {
    HitInfo hit(&unit, victim, base);
    if (unit.AttackCount() >= 2) hit.Damage /= unit.AttackCount();
    hit.Power = unit.AttackMove;
    return hit;
}

static void strikeArea(PlayerController& unit, int base, int nType) {
    eachUnit(unit.EnemyTag(), [&](PlayerController& enemy) {
        if (&enemy == &unit || enemy.IsDead() || !unit.IsInAreaAttackRadius(&enemy.object())) return;
        HitInfo hit = unit.ModifyAttack(newHit(unit, &enemy, base), false);
        drawIgnoreDefence(unit, hit);
        addEffects(unit, hit, nType);
        hit = unit.SetSpecialStatusEffect(hit);
        enemy.object().send("OnHit", hit);
        if (unit.attackTarget.get() == &enemy.object()) unit.TryAggroTarget(&enemy.object(), false);
    });
}

void PlayerController::OnAttack(int nType) {
    if (!attackTarget) return;
    if (Has(EffectType::Blind)) {
        PlayerController* missed = unitOf(attackTarget.get());
        if (hud && missed && missed->object().tag() == EnemyTag()) hud->OnMissed(*missed);
        return;
    }
    const int base = AttackPoint();
    if (IsInvisible()) object().send("UnInvisible");
    if (projectile) {
        shoot(*this, base);
    } else if (CanBeAttack(attackTarget.get())) {
        if (AreaAttackEnable) return strikeArea(*this, base, nType);
        HitInfo hit = newHit(*this, unitOf(attackTarget.get()), base);
        drawIgnoreDefence(*this, hit);
        hit = ModifyAttack(hit, false);
        addEffects(*this, hit, nType);
        if (const Battle* battle = battleScript(); battle && battle->AILogEnable && AttackMove == 0)
            log::info("{0} >> {1}", object().name(), AttackMove);
        hit = SetSpecialStatusEffect(hit);
        SetFreeze(0.15f, false);
        const Ref<Object> target = attackTarget; // the hit may change attackTarget
        target->send("OnHit", hit);
        if (characterInfo->Job == JOB_TYPE::Tanker && isStoryHero(*this)) UnitWords::tellHolding(*this);
        return TryAggroTarget(attackTarget.get(), false);
    }
    if (battleScript() && Battle::ArenaMode()) TryAggroTarget(attackTarget.get(), false);
}

// ---- How the attacker changes a hit ----

// Multiplies the damage by factors for elements, a critical hit, a small random variation and, in the arena, time.
static void strengthen(PlayerController& unit, HitInfo& hit, bool hasElement, bool mayBeCritical) {
    const CharacterStatInfo& own = *unit.characterInfo;
    auto scale = [&](float factor) { hit.Damage = roundToInt(static_cast<float>(hit.Damage) * factor); };
    if (hasElement && hit.Victim) {
        const CharacterStatInfo& victim = *hit.Victim->characterInfo;
        const float added = hit.Attacker ? hit.Attacker->characterInfo->addPropValue1 : own.addPropValue1;
        // Units without an element, such as heroes that only serve as material, are left out: GetATKBuff returns 0 for
        // them, so they would deal and take no damage.
        if (own.Type != PROPERTY_TYPE::None && victim.Type != PROPERTY_TYPE::None) {
            const float factor = BattleConstants::GetATKBuff(own.Type, victim.Type, added, victim.decPropValue2);
            scale(factor);
            if (factor > 1 && unit.object().tag() == names::Player) UnitWords::tellElement(unit, *hit.Victim);
        }
    }
    if (mayBeCritical && passes(unit.CRI_RATE())) {
        hit.bCritical = true;
        hit.Damage = unit.Critical(hit.Damage);
    }
    scale(1 + gameRandom().range(-0.025f, 0.025f));
    if (Battle* battle = unit.battleScript(); battle && battle->GlobalAttackUpMode()) scale(battle->GlobalAttackRate());
}

static bool isPlainSkill(const PlayerController& unit, const HitInfo& hit) {
    if (!hit.bSkill || !hasRule(unit.characterInfo->No, PlainFirstSkill)) return false;
    return std::ranges::any_of(unit.skills,
                               [](auto& skill) { return skill && skill->Slot == 0 && skill->IN_SKILL_ACTION(); });
}

HitInfo PlayerController::ModifyAttack(HitInfo hit, bool bHeal) {
    for (size_t i = 0; i < modifiers.size(); i++) hit = modifiers[i]->Attack(*this, hit);
    if (auto* more = modifierAttack_MultiTarget.find("Stack_CountDamageAll"); more && !more->empty()) {
        const auto targets = std::move(*more);
        modifierAttack_MultiTarget.remove("Stack_CountDamageAll");
        SetModifierMultiTarget(hit, targets);
    }
    const bool isNeverCritical = (hit.exInfo & HitInfo::NotCritical) || isPlainSkill(*this, hit);
    strengthen(*this, hit, !bHeal, !isNeverCritical);
    return hit;
}

void PlayerController::SetModifierMultiTarget(const HitInfo& hit, const std::vector<Ref<PlayerController>>& targets) {
    for (auto& target : targets) {
        if (!target) continue;
        HitInfo own(this, target, 0);
        const int flags = own.exInfo | hit.exInfo;
        own = hit;
        own.Attacker = this;
        own.Victim = target;
        own.exInfo = flags;
        own.Projectile = own.ImpactEffect = nullptr;
        own.TargetPoint = {};
        strengthen(*this, own, true, !(hit.exInfo & HitInfo::NotCritical));
        target->object().send("OnHit", own);
        if (target) TryAggroTarget(&target->object(), false);
    }
}

bool PlayerController::IsInAreaAttackRadius(const Object* target) const {
    if (!target) return false;
    const PlayerController* unit = unitOf(target);
    const Vector3 point = unit ? unit->LandPosition() : target->transform().position();
    if (distance(LandPosition(), point) > AreaAttackRadius + (unit ? unit->move_radius() : 0)) return false;
    if (AreaAttackDegree >= 360) return true;
    const float ahead = dot((point - transform().position()).normalized(), transform().forward());
    const auto degrees = static_cast<float>(AreaAttackDegree);
    return ahead >= 0 ? ahead > 1 - std::min(180.0f, degrees) / 180 : ahead < std::max(0.0f, degrees - 180) / 180 - 1;
}

bool PlayerController::CheckAccuracy_Crush(float accuracy, bool dontDisplay) {
    const float gap = Resist() - accuracy;
    if (gap <= 0) return false;
    if (gap <= 20 && passes(0.05f)) return false;
    if (!dontDisplay && hud) hud->OnMagicResist(*this);
    return true;
}

} // namespace game
