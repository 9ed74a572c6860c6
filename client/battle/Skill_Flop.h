#pragma once

#include "client/battle/Skill_HideTargetAround.h"

namespace game {

// Jumps out of sight, and comes down where its target stood, unless somebody stops it before: it does not jump while such a
// skill of the player is on its way. If it lands beside everybody, it lies dazed for a while.
class Skill_Flop : public Skill_HideTargetAround {
public:
    float DazedTime = 4; // seconds

    Skill_Flop() { CanBeSpoilt = true; }
    bool WaitsInSight() const override; // else it is in the air half a second later
    bool IsAboutToJump() const;
    bool IsLanding() const; // it is seen again, but nobody can strike it yet
    Routine SkillAction() override;
    void OnSkillCancel() override;
    void ApplyDamage(PlayerController& unit, Object* impact) override;

protected:
    Vector3 DrawPlace() const override;

private:
    void Show(bool isThere);

    bool hasStruck = false, hasStruckFriend = false, isAwaited = false;
    bool isOnGround = false; // it has not jumped yet
};

} // namespace game
