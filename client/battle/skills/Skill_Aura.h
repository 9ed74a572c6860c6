#pragma once

#include "client/battle/Skill.h"

namespace game {

// Stays on an ally for some time, and reaches the allies around it again and again. This one heals.
class Skill_Aura : public Skill {
public:
    Ref<Object> AuraEffect;
    float AuraDuration = 10;
    float AuraInterval = 0.2f; // seconds between two ticks

    TargetType Target() const override { return TargetType::Team; }
    void OnSkillAttack(int impact) override;
    void onPhysicsStep() override;
    virtual void ApplyDamage(PlayerController& unit, Object* impactEffect);

    bool isMultiAggro = false;         // it taunts
    Ref<PlayerController> aggroTarget; // the unit that does

private:
    void Clear();
    void Tick();

    Ref<PlayerController> auraTarget;
    float auraEndTime = 0, auraNextTime = 0;
    Ref<Object> auraEffect;
    Ref<Object> ImpactEffect;
};

} // namespace game
