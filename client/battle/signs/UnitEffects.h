#pragma once

#include <string>

#include "client/Hook.h"
#include "client/battle/statuses/HitInfo.h"
#include "client/battle/statuses/StatusEffectManager.h"
#include "engine/core/Component.h"

namespace game {

class Skill;

// How a unit looks and sounds in a fight. The component that shows it derives from this one; units without it fight the
// same.
class UnitEffects : public Component {
public:
    // Gives a new unit the light of the scene.
    static inline Hook<void(Object& unit)> SetupEnvironmentMaterial;

    virtual Object* HitEffect(int nType) const { return nullptr; } // a template for the victim of this blow
    virtual Object* CenterObject() const { return nullptr; } // moves with the middle of the body
    virtual void ApplyCostumeEffectData(const UnitEffects& base) {} // on a costume, with those of the hero's own model
    virtual void ShowMesh(bool bShow) {}
    virtual void PlayAttackSound(bool critical) {}
    virtual void ShowSkillPart(const Skill& skill) {} // a part of the model that belongs to an aura
    virtual void HideSkillPart() {}

    // ---- Messages that the unit gets ----

    virtual void OnStateChange(std::string state) {}
    virtual void OnSkill(int slot) {} // the action of a skill begins
    virtual void OnDamaged(int amount) {}
    virtual void OnHitSound(HitInfo hit) {}
    virtual void OnShield(HitInfo hit) {} // a shield has stopped the hit
    virtual void OnDefense(HitInfo hit) {} // a passive has weakened it
    virtual void OnAggroDamage(Object* enemy) {}
    virtual void OnAllyDamage(HitInfo hit) {}
    virtual void OnImpactProjectile(HitInfo hit) {} // a shot of this unit has landed
    virtual void OnImpactTime(float seconds) {}
    virtual void OnStatusActive(StatusEffectManager::Status entry) {}
    virtual void OnLastHit() {} // the last key monster
    virtual void OnWinSound() {}
    virtual void OnDestroy() {} // at its death
};

} // namespace game
