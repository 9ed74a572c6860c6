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
    // Returns the field of view with which a camera shows the same width as one with these degrees on 16:9.
    static float FieldOfView(const Camera& camera, float degrees, float wider = 1);

    float wider = 1; // factor by which the camera shows more in all directions

    void onStarted() override;
    void onFrame() override;
    void onLateFrame() override; // scales orthographic cameras by their projection, since scenes change their size

private:
    float onWideScreens = 0; // degrees of the field of view on 16:9
};

} // namespace game
