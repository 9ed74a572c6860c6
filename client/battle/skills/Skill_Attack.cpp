/*
 * Turns each attack event of the animation into hits on the targets within the radius. The caster
 * gets the statuses at the first event of a cast, the targets at each one. They come before the
 * hit, whose data are then built by MakeHitInfo() and adjusted. A taunt redirects the skill
 * through OnSkillAggro().
 */
#include "client/battle/skills/Skill_Attack.h"

#include "client/battle/Units.h"
#include "client/battle/signs/UnitEffects.h"

namespace game {

void Skill_Attack::DoSkillState() {
    // Without this reset, the caster would get no statuses in later casts.
    attackCount = 0;
    Skill::DoSkillState();
}

void Skill_Attack::OnSkillAttack(int impact) {
    Skill::OnSkillAttack(impact);
    if (!inSkillAction) return;
    if (attackCount++ == 0) {
        AddSkillEffects(*owner);
        AddStatusEffects(*owner);
    }
    for (auto& unit : Held(FindTargets())) {
        if (!unit || !IsInRadius(*unit)) continue;
        AddSkillEffects(*unit);
        AddStatusEffects(*unit);
        HitInfo hit = MakeHitInfo(*unit);
        // Addicted was given above without the damage, so the hit carries the matching flag.
        if (HasStatus(EffectType::Addicted)) hit.exInfo |= HitInfo::AddictedPostDamage;
        hit.Power *= DamagePower;
        hit.forceDirection = forceDirection;
        hit.ImpactEffect = HitEffect(impact);
        // The hit's own fixed damage counts only with ATKFixedDamage; otherwise 0 takes its place.
        hit.FixedDamage = added(fixedDamage, AmountBase == AmountBaseType::ATKFixedDamage ? hit.FixedDamage : 0);
        owner->SetFreeze(0.1f, false);
        unit->object().send("OnHit", hit);
    }
}

// Lets only the caster's side get the effect Aggro, since it makes enemies turn to the unit that gets it.
bool Skill_Attack::FilterAllowApply(PlayerController& unit, EffectType type, bool& result) {
    if (type != EffectType::Aggro) return false;
    result = unit.object().tag() == owner->MemberTag();
    return true;
}

void Skill_Attack::OnSkillAggro(Object* enemy) {
    if (PlayerController* unit = unitOf(enemy)) target = unit;
}

REGISTER(Skill_Attack, Skill) {
    FIELDS(DamagePower, forceDirection, fixedDamage);
    OPERATIONS(OnSkillAggro);
}

} // namespace game
