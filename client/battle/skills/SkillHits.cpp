// Whom a skill reaches, how strong it is, and what follows a hit.
#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Skill.h"
#include "client/battle/Units.h"
#include "client/battle/signs/BattleDisplay.h"
#include "client/battle/signs/UnitEffects.h"
#include "client/data/UtilRandom.h"
#include "engine/base/Number.h"

namespace game {

// ---- The area ----

// Returns the area that a cast at this unit would strike, after the caster has walked as near as he has to.
Skill::Area Skill::AreaOfBlow(const PlayerController& at) const {
    const Vector3 from = owner->LandPosition(), way = at.LandPosition() - from;
    if (Jumps()) return {at.LandPosition(), Radius};
    const float walked = Range > 0 ? std::max(0.0f, way.length() - Range - at.move_radius()) : 0;
    return {from + way.normalized() * walked, Radius};
}

bool Skill::IsInRadius(const PlayerController& unit) const {
    if (!UseAbsoluteDegree) return IsInRadius(unit, owner->LandPosition(), owner->transform().forward());
    return IsInRadius(unit, {}, Quaternion::euler(0, static_cast<float>(AbsoluteDegree), 0) * Vector3::forward());
}
bool Skill::IsInRadius(const PlayerController& unit, Vector3 centre, Vector3 direction) const {
    return Radius == 0 || IsInRadius(unit.LandPosition(), unit.move_radius(), centre, direction, Radius, Degree);
}

// Whether a body of this radius touches the area. A `degree` of 90 covers a sector of 120 degrees, since `degree` is
// compared with a cosine.
bool Skill::IsInRadius(Vector3 position, float radius, Vector3 centre, Vector3 direction, float areaRadius,
                       int degree) {
    if (distance(centre, position) > radius + areaRadius) return false;
    if (degree >= 360) return true;
    const float ahead = dot((position - centre).normalized(), direction);
    const auto degrees = static_cast<float>(degree);
    return ahead >= 0 ? ahead > 1 - std::min(180.0f, degrees) / 180 : ahead < std::max(0.0f, degrees - 180) / 180 - 1;
}

// ---- The amount ----

float Skill::GetAmount(const PlayerController* unit) { return GetAmount(*owner, unit, Amount, AmountBase); }

float Skill::GetAmount(PlayerController& caster, const PlayerController* unit, float amount, AmountBaseType base) {
    auto baseOf = [&]() -> int {
        switch (base) {
            case AmountBaseType::AttackPoint: return caster.AttackPoint();
            case AmountBaseType::DefPoint: return caster.DefPoint();
            case AmountBaseType::HP: return caster.HP();
            case AmountBaseType::HPTarget: return unit ? unit->HP() : 0;
            case AmountBaseType::HPMaximum: return caster.characterInfo->HPMaximum;
            case AmountBaseType::HPTargetMaximum: return unit ? unit->characterInfo->HPMaximum : 0;
            case AmountBaseType::None:
            case AmountBaseType::ATKFixedDamage: break;
        }
        return 0;
    };
    return static_cast<float>(baseOf()) * amount;
}

// ---- The hit ----

bool Skill::HasStatus(EffectType type) const {
    return Status1_Type == type || Status2_Type == type || Status3_Type == type;
}

std::optional<Skill::StatusValues> Skill::GetStatusType(EffectType type) const {
    if (IsReplaced()) {
        if (type != AddStatusEffectType) return {};
        return StatusValues{AddStatusEffectRate, AddStatusEffectAmount, AddStatusEffectDuration};
    }
    if (Status3_Type == type) return StatusValues{Status3_Rate, Status3_Amount, Status3_Duration};
    if (Status2_Type == type) return StatusValues{Status2_Rate, Status2_Amount, Status2_Duration};
    if (Status1_Type == type) return StatusValues{Status1_Rate, Status1_Amount, Status1_Duration};
    return {};
}

// If IsReplaced() is true, chance has already decided that the status comes.
std::optional<Skill::StatusValues> Skill::DrawStatus(EffectType type) const {
    const auto status = GetStatusType(type);
    return status && (IsReplaced() || passes(status->rate)) ? status : std::nullopt;
}

// All struck units get the damage that is computed for the chosen target, unless the extra effect AddAmount raises it.
HitInfo Skill::MakeHitInfo(PlayerController& unit) {
    const bool isRaised = readyAddStatusCondition && AddStatus == AddStatusType::AddAmount;
    const float base =
        isRaised ? GetAmount(*owner, &unit, Amount + AddStatusAmount, AmountBase) : GetAmount(target.get());
    HitInfo hit(owner, &unit, roundToInt(base));
    hit.bSkill = true;
    hit.ExtraParam = static_cast<int>(id());
    if (AmountBase == AmountBaseType::ATKFixedDamage) {
        hit.Damage = 0;
        hit.FixedDamage = share(owner->AttackPoint(), Amount);
    }
    const auto drawFall = [&](EffectType type, HitInfo::DamageType as) {
        const auto fall = DrawStatus(type);
        if (!fall) return;
        hit.Type = as;
        hit.Accuracy = fall->rate;
        hit.Power = fall->amount;
    };
    drawFall(EffectType::Crush, HitInfo::DamageType::Crush);
    drawFall(EffectType::FlyDamage, HitInfo::DamageType::FlyDamage);
    if (const auto stun = DrawStatus(EffectType::Stun)) {
        hit.bStun = true;
        hit.StunLength = stun->duration;
    }
    hit = owner->ModifyAttack(hit, false);

    UpdateAddStatusCondition(unit, skillType);
    const bool isReady = readyAddStatusCondition || (AddStatusWhen == AddStatusWhenType::Critical && hit.bCritical);
    if (!isReady || !passes(AddStatusRate)) return hit;
    if (AddStatus == AddStatusType::IgnoreDef) {
        hit.IgnoreDefPoint = true;
        hit.IgnoreDefPointAmount = AddStatusAmount;
    } else if (AddStatus == AddStatusType::InvaildReflection) {
        hit.exInfo |= HitInfo::InvaildReflection;
    } else if (AddStatus == AddStatusType::Critical && !hit.bCritical && !(hit.exInfo & HitInfo::NotCritical)) {
        hit.bCritical = true;
        hit.Damage = owner->Critical(hit.Damage);
    }
    return hit;
}

// ---- Heals and effects ----

void Skill::Heal(PlayerController& unit, int amount, bool mayBeCritical) {
    if (amount > 0 && mayBeCritical && passes(owner->CRI_RATE())) amount = owner->Critical(amount);
    HITReportInfo heal;
    heal.value = amount;
    heal.AttakerInfo = owner->ReportID();
    unit.object().send("OnHeal", heal);
}

std::vector<Ref<PlayerController>> Skill::Held(const std::vector<PlayerController*>& units) {
    return {units.begin(), units.end()};
}

Object* Skill::HitEffect(int impact) const {
    auto* effects = object().component<UnitEffects>();
    return effects && impact >= 0 ? effects->HitEffect(impact) : nullptr;
}
void Skill::ShowHitEffect(const PlayerController& unit, int impact) const {
    Object* effect = HitEffect(impact);
    if (!effect) return;
    Object& shown = clone(*effect, unit.LandPosition(), unit.transform().rotation());
    shown.send("SetTarget", &unit.object());
    shown.send("SetSize", unit.skinHeight * 0.5f);
}

// ---- After the hit ----

void Skill::OnVictimDamage(HitInfo hit) {
    if (hit.ExtraParam != static_cast<int>(id()) || !hit.Victim || !owner) return;
    UpdateAddStatusCondition(*hit.Victim, skillType);
    if (hit.bCritical && AddStatusWhen == AddStatusWhenType::Critical) readyAddStatusCondition = true;
    auto blood = GetStatusType(EffectType::Blood);
    if (readyAddStatusCondition && AddStatus == AddStatusType::StatusEffect && AddStatusEffectType == EffectType::Blood)
        blood = StatusValues{AddStatusEffectRate, AddStatusEffectAmount};
    if (blood && passes(blood->rate)) AbsrobBlood(*owner, *hit.Victim, share(hit.Damage, blood->amount));
    if (hit.Victim) PostApplyAddStatus(*hit.Victim);
}

void Skill::AbsrobBlood(PlayerController& caster, PlayerController& unit, int damage) {
    if (ImmuneCheckAndDisplay(unit, ImmuneType::Blood)) return;
    float taken = static_cast<float>(damage);
    if (!unit.CheckApplyEffect(EffectType::Blood, taken, taken, caster.HitRate(), false)) return;
    HITReportInfo heal;
    heal.value = roundToInt(taken);
    heal.SkillEffect = EffectType::Blood;
    heal.AttakerInfo = caster.ReportID();
    caster.object().send("OnHeal", heal);
    caster.PlayEffect(EffectType::Blood, 0);
}

} // namespace game
