#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Camera;
}

namespace game {

// Lets a camera show the same width of the scene on narrow screens as on a 16:9 screen. Narrow screens then show more
// above and below.
class WholeWidth : public Component {
public:
    static constexpr float usualAspect = 16.0f / 9;

    static float Narrowness(const Camera& camera); // 16:9 divided by the camera's aspect, at least 1
    // Returns the field of view in degrees with which this camera shows the same width as a 16:9 camera with the field
    // of view `degrees`.
    static float FieldOfView(const Camera& camera, float degrees, float wider = 1);

    float wider = 1; // factor by which the camera shows more in all directions

    void onStarted() override;
    void onFrame() override;
    void onLateFrame() override; // widens the view of orthographic cameras

private:
    float onWideScreens = 0; // the camera's field of view on 16:9 screens, in degrees
};

} // namespace game
