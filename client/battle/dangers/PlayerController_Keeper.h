#pragma once

#include "client/battle/PlayerController.h"

namespace game {

// A boss that belongs to the scenery. It can't move, only casts skills, and turns its head to its target.
class PlayerController_Keeper : public PlayerController {
public:
    bool enableRotation = true; // whether the boss may turn while it casts a skill; false: it looks ahead

    void Initialize() override;
    bool CanMove() const override { return false; }
    void SelectTarget(Object* target) override;
    bool CanBeAttack(const Object* target) const override { return false; }
    void SetPushPower(Vector3 power, bool limit) override {}
    Routine MoveTargetPos(Vector3 Target) override;
    void onLateFrame() override;

private:
    void TurnNeck(const Object* target, float share);

    float lastUpdate = 0; // seconds since the last skill
    float neckTurn = 0; // degrees
    Quaternion ownNeck, turnedNeck; // ownNeck: the neck's rotation by its animation; turnedNeck: with neckTurn added
};

} // namespace game
