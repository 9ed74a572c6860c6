#pragma once

#include <string>

#include "client/Hook.h"
#include "client/battle/statuses/HitInfo.h"
#include "client/battle/statuses/StatusEffectManager.h"
#include "engine/core/Component.h"

namespace game {

class Skill;

// The looks and sounds of a unit, which don't influence the fight. EffectController implements them.
class UnitEffects : public Component {
public:
    // Gives a new unit the light of the scene.
    static inline Hook<void(Object& unit)> SetupEnvironmentMaterial;

    virtual Object* HitEffect(int nType) const { return nullptr; } // template of the effect on the victim, by number
    virtual Object* CenterObject() const { return nullptr; } // follows the middle of the animated body
    // Called on the model of a costume: takes over the effects of the hero's usual model.
    virtual void ApplyCostumeEffectData(const UnitEffects& base) {}
    virtual void ShowMesh(bool bShow) {}
    virtual void PlayAttackSound(bool critical) {}
    virtual void ShowSkillPart(const Skill& skill) {} // shows the part of the model that belongs to an aura
    virtual void HideSkillPart() {}

    // ---- Messages that the unit gets ----

    virtual void OnStateChange(std::string state) {}
    virtual void OnSkill(int slot) {} // the action of a skill begins
    virtual void OnDamaged(int amount) {}
    virtual void OnHitSound(HitInfo hit) {}
    virtual void OnShield(HitInfo hit) {} // a shield has stopped the hit
    virtual void OnDefense(HitInfo hit) {} // a passive skill has weakened the hit
    virtual void OnAggroDamage(Object* enemy) {}
    virtual void OnAllyDamage(HitInfo hit) {}
    virtual void OnImpactProjectile(HitInfo hit) {} // a shot of this unit has landed
    virtual void OnImpactTime(float seconds) {}
    virtual void OnStatusActive(StatusEffectManager::Status entry) {}
    virtual void OnLastHit() {} // the death of this monster has won the zone
    virtual void OnWinSound() {}
    virtual void OnDestroy() {} // the unit dies
};

} // namespace game
