#pragma once

#include "client/battle/Skill.h"

namespace game {

// A beam that strikes an enemy again and again, each time harder.
class Skill_LineEnemy : public Skill {
public:
    std::string AnimName_End;
    float LineWakeTime = 0.1f; // seconds from OnSkillAttack to the first strike
    float LineInterval = 0.1f;
    float LineDuration = 10;
    Ref<Object> LineEffectBone; // where the beam begins; null: at the unit's projectileBone
    Ref<Object> LineEffect;     // template of the visible beam
    float LineIncAmountRate = 0; // added to AmountMultiplier after each strike
    // The beam goes on to another enemy when its target has died. False: it stays on the dead unit, without any effect.
    bool LineTargetChangedWhenKill = false;
    float AmountMultiplier = 1;

    void ApplyShootBone(Object& model) override;
    float GetAmount(const PlayerController* unit) override;
    bool StrikesOn() const override { return true; }
    void OnSkillAttack(int impact) override;
    void OnSkillCancel() override;
    Routine SkillAction() override;
    virtual void ApplyDamage(PlayerController& inTarget);

protected:
    // Called when the beam begins: gives the statuses to the caster and the target.
    virtual void ReachUnits() {
        AddStatuses(*owner);
        if (target) AddStatuses(*target);
    }
    virtual void OnLineEnd() {}
    void AddStatuses(PlayerController& unit);

private:
    bool Strike(); // returns false if no target is left
    bool FindNext();
    void Aim();
    void EndLine();

    bool skillStarted = false, skillCancel = false;
    Ref<Object> impactEffect, lineEffect;
};

} // namespace game
