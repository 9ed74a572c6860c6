#pragma once

#include "client/battle/skills/Skill_HideTargetAround.h"

namespace game {

// The caster jumps out of sight, and lands where its target stood. If the caster hits nobody, it jumps again, and lies
// dazed after the last jump.
class Skill_Flop : public Skill_HideTargetAround {
public:
    int LastJumps = 1; // maximum jumps in a row, until one hits somebody
    float LastWake = 3; // seconds from the mark on the ground to the landing, for each jump after the first
    Ref<Object> FallingFigure; // template of a figure that shows the caster falling onto the marked place

    Skill_Flop() {
        CanBeSpoilt = true;
        DazedTime = 4;
    }
    bool WaitsInSight() const override; // the caster delays the jump, so that a hero can stop it
    bool IsAboutToJump() const override;
    bool IsLanding() const; // the caster is seen falling, but nobody can strike it yet
    Routine SkillAction() override;
    void OnSkillCancel() override;
    void ApplyDamage(PlayerController& unit, Object* impact) override;

protected:
    Vector3 DrawPlace() const override;
    void OnMissed() override {} // the caster is still in the air: SkillAction deals with a miss after the landing

private:
    void Show(bool isThere);
    void AimAgain();
    bool KeepsAllWaiting() const;
    void ComeDown(); // shows the falling figure, and lands sooner if KeepsAllWaiting()
    Routine Jump();

    bool hasStruckFriend = false, isDelayed = false;
    bool isOnGround = false; // true from the start of the cast to the jump, and between two jumps
    Ref<Object> figure; // the copy of FallingFigure that is shown now
};

} // namespace game
