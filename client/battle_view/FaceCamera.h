#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"
#include "engine/core/Component.h"

namespace game {

// Turns the figure of a fighting unit a little towards the camera, so that the player sees a face and not a back. It
// belongs on the hips. The unit itself, and with it the fight, keeps its direction.
class FaceCamera final : public Component {
public:
    float wanted = 112; // degrees; 180 looks straight into the camera, 0 away from it
    float most = 62, mostInMotion = 16; // degrees by which the figure is turned

    void onPhysicsStep() override;
    void onLateFrame() override;

private:
    Quaternion rest; // as the animation has turned the hips
    bool isTurned = false;
    float turn = 0, side = 0;
};

} // namespace game
