#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Camera;
}

namespace game {

// Lets a camera show as much from side to side on narrow screens as on one of 16:9; they see more above and below.
class WholeWidth : public Component {
public:
    static constexpr float usualAspect = 16.0f / 9;

    static float Narrowness(const Camera& camera); // 1 on 16:9 and on wider screens
    // What a camera needs instead of its degrees on 16:9.
    static float FieldOfView(const Camera& camera, float degrees, float wider = 1);

    float wider = 1; // shows so much more in all directions

    void onStarted() override;
    void onFrame() override;
    void onLateFrame() override; // flat cameras keep their size: scenes change it

private:
    float onWideScreens = 0; // degrees
};

} // namespace game
