#pragma once

#include "client/battle/skills/Skill_HideTargetAround.h"

namespace game {

// Jumps out of sight, and comes down where its target stood, unless somebody stops it before: it does not jump while such a
// skill of the player is on its way. If it lands beside everybody, it lies dazed for a while. Some jump on first.
class Skill_Flop : public Skill_HideTargetAround {
public:
    int LastJumps = 1; // in a row, until one strikes somebody; a chief does so only when he is cornered
    float LastWake = 3; // seconds from the mark of a further jump until it strikes
    Ref<Object> FallingFigure; // is seen in the air, over the place

    Skill_Flop() {
        CanBeSpoilt = true;
        DazedTime = 4;
    }
    bool WaitsInSight() const override; // else it is in the air half a second later
    bool IsAboutToJump() const override;
    bool IsLanding() const; // it is seen again, but nobody can strike it yet
    Routine SkillAction() override;
    void OnSkillCancel() override;
    void ApplyDamage(PlayerController& unit, Object* impact) override;

protected:
    Vector3 DrawPlace() const override;
    void OnMissed() override {} // it is not there yet

private:
    void Show(bool isThere);
    void AimAgain();
    bool KeepsAllWaiting() const;
    void ComeDown(); // sooner if it keeps all waiting
    Routine Jump();

    bool hasStruckFriend = false, isAwaited = false;
    bool isOnGround = false; // it has not jumped yet
    Ref<Object> figure; // that comes down
};

} // namespace game
