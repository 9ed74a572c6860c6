#pragma once

#include "client/battle/Skill.h"

namespace game {

// An aura around its target. Every AuraInterval seconds, it gives statuses to the units in it, and heals the allies
// among them.
class Skill_Aura : public Skill {
public:
    Ref<Object> AuraEffect;
    float AuraDuration = 10;
    float AuraInterval = 0.2f; // seconds

    TargetType Target() const override { return TargetType::Team; }
    void OnSkillAttack(int impact) override;
    void onPhysicsStep() override;
    virtual void ApplyDamage(PlayerController& unit, Object* impactEffect);

    bool isMultiAggro = false;         // the aura makes enemies turn to aggroTarget
    Ref<PlayerController> aggroTarget; // the caster if he is in the aura, or else another ally

private:
    void Clear();
    void Tick();

    Ref<PlayerController> auraTarget;
    float auraEndTime = 0, auraNextTime = 0;
    Ref<Object> auraEffect;
    Ref<Object> ImpactEffect;
};

} // namespace game
