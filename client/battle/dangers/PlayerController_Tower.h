#pragma once

#include "client/battle/PlayerController.h"

namespace game {

// A building. Nothing moves it, and only the hit that destroys it has an animation.
class PlayerController_Tower : public PlayerController {
public:
    PlayerController_Tower() { bAbleMove = false; }
    bool CanMove() const override { return false; }
    void SetPushPower(Vector3 power, bool limit) override {}
    void SetHitState(HitInfo hit, bool forceHitMotion) override;
    Routine MoveTargetPos(Vector3 Target) override;
};

} // namespace game
