#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

// Turns the model of a fighting unit in addition to its animation: a little towards the camera, so that the player sees
// its face; smoothly, when the unit itself turns at once; and backwards for a moment after each hit. The component
// belongs on the model's hips. The unit keeps its direction, so the fight doesn't depend on this component.
class Posture final : public Component {
public:
    float wanted = 112; // degrees; 180 looks straight into the camera, 0 away from it
    float most = 62, mostInMotion = 16; // degrees by which the model is turned at most
    float mostInStrike = 20; // degrees: turned farther, the model would swing its weapon beside the victim
    float recoil = 13; // degrees by which a blow bends the model

    void TakeBlow(Vector3 from);
    void StandAnew() { side = 0; } // the model faces the unit's direction at once, instead of turning there

    void onFrame() override;
    void onLateFrame() override;

private:
    Quaternion Recoil() const;
    void FollowUnit(float direction, float angle); // degrees: in the world, and relative to the camera

    Quaternion rest; // the rotation that the animation has given the hips
    bool isTurned = false;
    float turn = 0, side = 0;
    // Degrees: the unit's direction in the last frame, and how far the model still has to turn.
    float lastDirection = 0, leftToTurn = 0;
    Vector3 axis; // the last blow bends the model about this axis
    double hitAt = -1;
};

} // namespace game
