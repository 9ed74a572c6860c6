#pragma once

#include "client/battle/skills/Skill_HideTargetAround.h"

namespace game {

// The caster jumps out of sight, and lands where its target stood. A skill that stops casts can prevent the jump, which
// waits while such a skill is on its way. If the landing hits nobody, the caster jumps again (see LastJumps), and
// finally lies dazed.
class Skill_Flop : public Skill_HideTargetAround {
public:
    int LastJumps = 1; // maximum jumps in a row, until one hits somebody; a boss jumps again only if IsCornered()
    float LastWake = 3; // seconds from the mark of a further jump until the landing
    Ref<Object> FallingFigure; // template: the caster, seen falling onto the marked place

    Skill_Flop() {
        CanBeSpoilt = true;
        DazedTime = 4;
    }
    bool WaitsInSight() const override; // true while the jump waits for a skill that can stop it
    bool IsAboutToJump() const override;
    bool IsLanding() const; // the falling figure is visible, but nobody can strike the caster yet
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
    bool isOnGround = false; // the caster is about to jump
    Ref<Object> figure; // the copy of FallingFigure that is shown now
};

} // namespace game
