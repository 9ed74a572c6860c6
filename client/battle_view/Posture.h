#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

// How the figure of a fighting unit stands, besides its animation: turned a little towards the camera, so that the player
// sees a face and not a back, swinging round where the unit turns at once, and thrown back for a moment by each blow. It
// belongs on the hips. The unit itself, and with it the fight, keeps its direction.
class Posture final : public Component {
public:
    float wanted = 112; // degrees; 180 looks straight into the camera, 0 away from it
    float most = 62, mostInMotion = 16; // degrees by which the figure is turned
    float mostInStrike = 20; // else weapons would swing beside the victim
    float recoil = 13; // degrees by which a blow bends it

    void TakeBlow(Vector3 from);
    void StandAnew() { side = 0; } // the figure faces the way of its unit at once, instead of turning there

    void onFrame() override;
    void onLateFrame() override;

private:
    Quaternion Recoil() const;
    void FollowUnit(float direction, float angle); // in the world, and against the view

    Quaternion rest; // as the animation has turned the hips
    bool isTurned = false;
    float turn = 0, side = 0;
    float lastDirection = 0, behind = 0; // of the unit; how far the figure still has to turn
    Vector3 axis; // about which the last blow bends it
    double hitAt = -1;
};

} // namespace game
