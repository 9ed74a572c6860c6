#pragma once

#include "client/battle/PlayerController.h"

namespace game {

// A boss that is part of the place. It only casts skills, and its head follows its target.
class PlayerController_Keeper : public PlayerController {
public:
    bool enableRotation = true; // skills may turn it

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
    Quaternion ownNeck, turnedNeck; // without and with this turn
};

} // namespace game
