#pragma once

#include "client/battle/Skill.h"

namespace game {

// Strikes every enemy that touches atkCollider, from the first OnSkillAttack of the animation until its end.
class Skill_AttackCollider : public Skill {
public:
    float DamagePower = 1;
    eForceDirection forceDirection{};
    Ref<Collider> atkCollider; // the part of the caster's body that strikes

    void ApplyShootBone(Object& model) override;
    bool StrikesOn() const override { return true; }
    void OnSkillAttack(int impact) override;
    void OnActionEnd() override;
    void OnSkillCancel() override;
    bool FilterAllowApply(PlayerController& unit, EffectType type, bool& result) override;
    void OnSkillAggro(Object* enemy);
    void OnSkillTriggerEnter(Collider* other) override;

private:
    int impactindex = -1;
};

} // namespace game
