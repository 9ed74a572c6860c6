/*
 * Strikes through a collider on the caster's body instead of searching for targets. An attack
 * event switches the collider on, and the end of the action or a cancel switches it off. In
 * between, each touch by an enemy gives the statuses and then sends the hit.
 */
#include "client/battle/skills/Skill_AttackCollider.h"

#include "client/battle/Units.h"
#include "engine/base/Log.h"
#include "engine/motion/Collider.h"

namespace game {

void Skill_AttackCollider::ApplyShootBone(Object& model) {
    Ref<Object> place = atkCollider ? &atkCollider->object() : nullptr;
    MoveTo(model, place);
    // If the place has no collider after the move, the former one is kept.
    if (auto* own = place ? place->component<Collider>() : nullptr) atkCollider = own;
}

void Skill_AttackCollider::OnSkillAttack(int impact) {
    Skill::OnSkillAttack(impact);
    if (!inSkillAction) return;
    impactindex = impact;
    Component::setEnabled(atkCollider, true);
}
void Skill_AttackCollider::OnActionEnd() { Component::setEnabled(atkCollider, false); }
void Skill_AttackCollider::OnSkillCancel() {
    Skill::OnSkillCancel();
    Component::setEnabled(atkCollider, false);
}

// Each touch strikes, even if the same enemy touches the collider again.
void Skill_AttackCollider::OnSkillTriggerEnter(Collider* other) {
    // A touch can be reported while the collider is off, and must not strike then.
    if (!other || !atkCollider || !atkCollider->isEnabled() || !owner) return;
    Object& touched = other->ownerObject();
    if (touched.tag() != owner->EnemyTag()) return;
    const Ref<PlayerController> unit = unitOf(&touched);
    if (!unit || unit->IsDead() || !IsInRadius(*unit)) return log::info("N - {0}", other->object().name());
    AddSkillEffects(*unit);
    AddStatusEffects(*unit);
    HitInfo hit = MakeHitInfo(*unit);
    hit.Power *= DamagePower;
    hit.forceDirection = forceDirection;
    // Without an effect for this impact, the one from MakeHitInfo() stays.
    if (Object* effect = HitEffect(impactindex)) hit.ImpactEffect = effect;
    owner->SetFreeze(0.1f, false);
    touched.send("OnHit", hit);
    log::info("C - {0}", other->object().name());
}

bool Skill_AttackCollider::FilterAllowApply(PlayerController& unit, EffectType type, bool& result) {
    // False leaves the other types to the usual rules; for Aggro, only the caster's side is
    // accepted.
    if (type != EffectType::Aggro) return false;
    result = unit.object().tag() == owner->MemberTag();
    return true;
}
void Skill_AttackCollider::OnSkillAggro(Object* enemy) {
    if (PlayerController* unit = unitOf(enemy)) target = unit;
}

REGISTER(Skill_AttackCollider, Skill) {
    FIELDS(DamagePower, forceDirection, atkCollider);
    OPERATIONS(OnSkillAggro);
}

} // namespace game
