/*
 * Keeps an area around a unit that acts again at intervals. An attack event binds it to the
 * present target and sets its end, and onPhysicsStep() then calls Tick() when the next time has
 * come. Tick() collects both sides within the radius and passes each unit to ApplyDamage(). The
 * area ends by time, or through Clear() when its unit is dead or gone.
 */
#include "client/battle/skills/Skill_Aura.h"

#include <algorithm>

#include "client/battle/Battle.h"
#include "client/battle/Units.h"
#include "client/battle/signs/UnitEffects.h"
#include "engine/base/Number.h"

namespace game {

void Skill_Aura::OnSkillAttack(int impact) {
    Skill::OnSkillAttack(impact);
    if (!inSkillAction) return;
    // Has to come first, since it also resets the unit and the times set below.
    Clear();
    auraTarget = target;
    auraEndTime = battleTime() + AuraDuration;
    if (Object* effect = HitEffect(impact)) ImpactEffect = effect;
    if (AuraEffect && auraTarget) {
        const Transform& source = AuraEffect->transform();
        Object& shown = clone(*AuraEffect, auraTarget->LandPosition() + source.localPosition(), source.localRotation());
        shown.send("SetTarget", &auraTarget->object());
        shown.send("SetSize", Radius + usualBody);
        shown.send("SetDuration", AuraDuration);
        auraEffect = shown;
    }
    isMultiAggro = HasStatus(EffectType::Aggro);
    if (auto* effects = object().component<UnitEffects>()) effects->ShowSkillPart(*this);
}

void Skill_Aura::Clear() {
    if (auraEffect) auraEffect->send("SetDuration", 0.0f);
    auraEffect = nullptr;
    auraTarget = nullptr;
    auraEndTime = auraNextTime = 0;
}

void Skill_Aura::onPhysicsStep() {
    const float now = battleTime();
    // Clear() sets the end to 0, which stops the ticks. The next time starts at 0, so a new aura
    // acts at the next step.
    if (!owner || owner->IsDead() || now > auraEndTime || now <= auraNextTime) return;
    auraNextTime = now + AuraInterval;
    if (auraTarget && !auraTarget->IsDead()) Tick();
    else Clear();
}

void Skill_Aura::Tick() {
    auto units = FindCharacters(owner->MemberTag());
    const auto enemies = FindCharacters(owner->EnemyTag());
    units.insert(units.end(), enemies.begin(), enemies.end());
    const Vector3 centre = auraTarget->LandPosition(), ahead = auraTarget->transform().forward();
    std::erase_if(units, [&](auto* unit) { return unit->IsInvisible() || !IsInRadius(*unit, centre, ahead); });
    if (isMultiAggro) {
        // The caster is preferred, then another unit of his side. This must be settled before the
        // loop, where isLeftOut() reads it.
        auto first = std::ranges::find(units, owner.get());
        if (first == units.end())
            first = std::ranges::find_if(units, [&](auto* unit) { return unit->object().tag() == owner->MemberTag(); });
        aggroTarget = first == units.end() ? nullptr : *first;
    }
    const Battle* director = battle();
    for (auto& unit : Held(units)) {
        if (director && !director->IsPlaying()) return; // the last hit has ended the zone
        if (unit) ApplyDamage(*unit, ImpactEffect.get());
    }
}

void Skill_Aura::ApplyDamage(PlayerController& unit, Object*) {
    AddSkillEffects(unit);
    AddStatusEffects(unit);
    if (unit.object().tag() != owner->MemberTag()) return;
    // Only the caster's side gets this far; an amount that rounds to 0 heals nothing.
    if (const int heal = roundToInt(GetAmount(&unit)); heal > 0) Heal(unit, heal, true);
    PostApplyAddStatus(unit);
}

REGISTER(Skill_Aura, Skill) { FIELDS(AuraEffect, AuraDuration, AuraInterval); }

} // namespace game
