#pragma once

#include "client/battle/Skill.h"

namespace game {

// The caster disappears, and strikes one enemy after the other, or the same one again if there is no other.
class Skill_AttackHide : public Skill {
public:
    float DamagePower = 1; // factor for the knockback
    std::string AnimName_End;
    int AttackCount = 5;
    float AttackWakeTime = 0.1f; // seconds from the first OnSkillAttack until the caster disappears
    float AttackInterval = 0.2f;
    Ref<Object> AttackEffect; // template, shown at each victim

    void OnSkillCancel() override;
    void OnSkillAttack(int impact) override;
    void OnVictimDamage(HitInfo hit) override;
    bool StrikesOn() const override { return true; }
    Routine SkillAction() override;
    void SetMeshVisible(bool bVisible);
    void OnBuff(int Index); // event of the animation: gives the statuses to the caster, too

private:
    PlayerController* Next(const PlayerController* last);
    void Strike(PlayerController& unit);

    bool bReadyMotion = false; // SkillAction() waits until this is set
    Ref<Object> impactEffect;
};

} // namespace game
