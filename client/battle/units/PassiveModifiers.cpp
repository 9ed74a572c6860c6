#include "client/battle/units/PassiveModifiers.h"

#include "client/battle/Units.h"
#include "client/battle/signs/UnitWords.h"
#include "client/battle/units/LeftAlone.h"
#include "client/battle/units/PassiveScript.h"
#include "client/battle/units/StoryFight.h"
#include "client/data/UtilRandom.h"
#include "client/presentation/ParticleTerminator.h"
#include "engine/base/Number.h"

namespace game {

using Side = PassiveScript::Side;

// Whether a passive that reacts to damage may act: nothing protects the unit, and it is not charmed.
static bool mayReact(const PlayerController& unit) {
    for (auto type : {EffectType::Invincibility, EffectType::Shield, EffectType::ExchangeDamage, EffectType::Charmed})
        if (unit.Has(type)) return false;
    return true;
}

static void throwVictim(const PassiveScript& passive, HitInfo& hit) {
    if (passive.AttackAddStatus == EffectType::FlyDamage) hit.Type = HitInfo::DamageType::FlyDamage;
    else if (passive.AttackAddStatus == EffectType::Crush) hit.Type = HitInfo::DamageType::Crush;
    else return;
    hit.Power *= passive.AttackAddStatusAmount;
}

// ---- On attacks and hits ----

HitInfo Mod_AttackAddStatus::Attack(PlayerController& unit, HitInfo hit) {
    if (!hit.bSkill && Owner && passes(Owner->AttackAddStatusRate) && !unit.Has(EffectType::Charmed))
        throwVictim(*Owner, hit);
    return hit;
}

HitInfo Mod_HitAddStatus::OnHit(PlayerController& unit, HitInfo hit) {
    if (hit.Damage >= 1 && Owner && mayReact(unit)) Owner->GiveStatus(unit, hit.Attacker.get());
    return hit;
}

static Name sideFor(const PassiveScript& passive, const PlayerController& unit) {
    return StatusEffectManager::IsBuff(passive.AttackAddStatus) ? unit.MemberTag() : unit.EnemyTag();
}

HitInfo Mod_HitAddStatusAll::OnHit(PlayerController& unit, HitInfo hit) {
    if (hit.Damage >= 1 && Owner && mayReact(unit))
        Owner->GiveStatusToSide(sideFor(*Owner, unit), Side::Enemy, Side::Team);
    return hit;
}

// ---- Near death ----

// `bDid` is set before the status is given, since the status may hurt the unit and so call these functions again.
HitInfo Mod_BarelyDeathAddStatus::OnHit(PlayerController& unit, HitInfo hit) {
    if (bDid || !Owner || !mayReact(unit)) return hit;
    if (unit.HP() - added(hit.Damage, hit.FixedDamage) > share(unit.characterInfo->HPMaximum, Owner->Amount))
        return hit;
    bDid = true;
    Owner->GiveStatus(unit, hit.Attacker.get());
    Owner->DoEffect();
    return hit;
}
int Mod_BarelyDeathAddStatus::Damage(PlayerController& unit, int damage) {
    if (bDid || !Owner || unit.Has(EffectType::Charmed)) return damage;
    if (unit.HP() - damage > share(unit.characterInfo->HPMaximum, Owner->Amount)) return damage;
    bDid = true;
    Owner->GiveStatus(unit, Side::Enemy, Side::Team);
    Owner->DoEffect();
    return 0;
}

Mod_BarelyDeathAddStatusAll::Mod_BarelyDeathAddStatusAll(PassiveScript& owner)
    : PassiveModifier(owner), baseHP(share(owner.PC().characterInfo->HPMaximum, owner.Amount)) {}
HitInfo Mod_BarelyDeathAddStatusAll::OnHit(PlayerController& unit, HitInfo hit) {
    if (bDid || !Owner || unit.HP() - added(hit.Damage, hit.FixedDamage) > baseHP || !mayReact(unit)) return hit;
    bDid = true;
    Owner->GiveStatus(unit, Side::Team, Side::Team);
    Owner->AddStatusAllEffect();
    return hit;
}
int Mod_BarelyDeathAddStatusAll::Damage(PlayerController& unit, int damage) {
    if (bDid || !Owner || unit.Has(EffectType::Charmed) || unit.HP() - damage > baseHP) return damage;
    bDid = true;
    Owner->GiveStatusToAll(true);
    Owner->DoEffect();
    return 0;
}

HitInfo Mod_CloakingWhenEmergency::OnHit(PlayerController& unit, HitInfo hit) {
    if (unit.HP() > hit.Damage || battleTime() <= lastTime) return hit;
    hit.bUseHitEffect = false;
    hit.Damage = hit.FixedDamage = 0;
    hit.Accuracy = 0;
    lastTime = battleTime() + coolTime;
    unit.object().send("OnInvisible", duration);
    return hit;
}

// ---- Charges ----

Mod_StackCountDamage::Mod_StackCountDamage(PassiveScript& owner, PassiveStack& stack)
    : PassiveModifier(owner),
      stackInfo(stack),
      stackType(stack.passiveType),
      stackCount(stack.stackCount),
      cur_StackCount(stack.stackCount) {
    stack.Initialize();
}

void Mod_StackCountDamage::Charge(HitInfo& hit) {
    using enum PassiveStack::StackType;
    const float amount = Owner->AttackAddStatusAmount, rate = Owner->AttackAddStatusRate;
    switch (stackType) {
        case None: break;
        case AttackPoint:
            if (hit.Attacker) hit.Damage = added(hit.Damage, share(hit.Attacker->characterInfo->ATK, amount));
            break;
        case HPTarget:
            if (hit.Victim) hit.Damage = share(hit.Victim->HP(), amount);
            break;
        case HPTargetMaximum:
            if (hit.Victim) hit.Damage = share(hit.Victim->characterInfo->HPMaximum, amount);
            break;
        case ignoreDef:
            hit.IgnoreDefPoint = true;
            hit.IgnoreDefPointAmount = amount;
            break;
        case Critical:
            if (hit.exInfo & HitInfo::NotCritical || !hit.Attacker) break;
            hit.bCritical = true;
            hit.Damage = hit.Attacker->Critical(hit.Damage);
            break;
        case StatusEffect:
            if (!passes(rate)) break;
            Owner->isAttack_AddStatus = true;
            throwVictim(*Owner, hit);
            break;
        case FixedDamage:
            if (passes(rate)) hit.FixedDamage = roundToInt(amount);
            break;
    }
}

HitInfo Mod_StackCountDamage::Attack(PlayerController& unit, HitInfo hit) {
    if (hit.bSkill || unit.Has(EffectType::Charmed) || !Owner || !stackInfo) return hit;
    if (cur_StackCount > 0) {
        cur_StackCount--;
        stackInfo->AddCount();
        if (cur_StackCount == 0 && stackInfo->stackEffect && isStoryHero(unit)) UnitWords::tellCharged(unit);
        return hit;
    }
    unit.bStackPassive = true;
    Charge(hit);
    Spread(unit, hit);
    cur_StackCount = stackCount;
    if (!effect && stackInfo->effect) effect = Owner->SetStackEffect(stackInfo->effect);
    if (effect) effect->Play();
    stackInfo->Reset();
    return hit;
}

void Mod_StackCountDamageAll::Spread(PlayerController& unit, const HitInfo& hit) {
    if (stackType == PassiveStack::StackType::None || stackType == PassiveStack::StackType::StatusEffect)
        return Owner->GiveStatusToSide(sideFor(*Owner, unit), Side::Enemy, Side::Team, &unit, hit.Victim.get());
    std::vector<Ref<PlayerController>> others;
    // Sleeping monsters are spared: only the player decides to wake them.
    eachUnit(unit.EnemyTag(), [&](PlayerController& enemy) {
        if (&enemy != hit.Victim.get() && !enemy.object().component<LeftAlone>()) others.emplace_back(enemy);
    });
    if (!others.empty()) unit.modifierAttack_MultiTarget["Stack_CountDamageAll"] = std::move(others);
}

} // namespace game
