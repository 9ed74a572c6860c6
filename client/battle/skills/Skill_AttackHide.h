#pragma once

#include "client/battle/Skill.h"

namespace game {

// The caster vanishes and strikes one enemy after the other, or the same one again if it is alone.
class Skill_AttackHide : public Skill {
public:
    float DamagePower = 1; // of the push
    std::string AnimName_End;
    int AttackCount = 5;
    float AttackWakeTime = 0.1f; // seconds from the first blow of the animation to its disappearance
    float AttackInterval = 0.2f;
    Ref<Object> AttackEffect; // shown at each victim

    void OnSkillCancel() override;
    void OnSkillAttack(int impact) override;
    void OnVictimDamage(HitInfo hit) override;
    bool StrikesOn() const override { return true; }
    Routine SkillAction() override;
    void SetMeshVisible(bool bVisible);
    void OnBuff(int Index); // an event of the animation: the statuses reach the caster too

private:
    PlayerController* Next(const PlayerController* last);
    void Strike(PlayerController& unit);

    bool bReadyMotion = false; // the first blow has come
    Ref<Object> impactEffect;
};

} // namespace game
