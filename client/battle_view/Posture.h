#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

// Turns the model of a fighting unit, but not the unit itself: the model shows more of its face to the player, turns
// smoothly, and bends back after a hit. The component belongs on the model's hips.
class Posture final : public Component {
public:
    float wanted = 112; // degrees between the directions of model and camera; 180: the model looks into the camera
    float most = 62, mostInMotion = 16; // degrees by which the model is turned at most
    float mostInStrike = 20; // degrees; less than `most`, so that the weapon still hits the victim
    float recoil = 13; // degrees by which a blow bends the model

    void TakeBlow(Vector3 from);
    void StandAnew() { side = 0; } // the model faces the unit's direction at once, instead of turning there

    void onFrame() override;
    void onLateFrame() override;

private:
    Quaternion Recoil() const;
    // The unit's direction in degrees: `direction` in the world, `angle` relative to the camera's direction.
    void FollowUnit(float direction, float angle);

    Quaternion rest; // the rotation that the animation has given the hips
    bool isTurned = false;
    float turn = 0, side = 0;
    // Degrees: the unit's direction in the last frame, and how far the model still has to turn.
    float lastDirection = 0, leftToTurn = 0;
    Vector3 axis; // the last blow bends the model about this axis
    double hitAt = -1;
};

} // namespace game
