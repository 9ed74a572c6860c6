/*
 * Runs the colour of a group of widgets through a gradient, once or in a loop, on enabling or when
 * Play is called.
 */
#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"
#include "engine/motion/Curve.h"

namespace engine {
class Widget;
}

namespace game {

class Widg_ColorAnimation : public Component {
public:
    std::vector<Ref<Widget>> targets;
    Gradient colorGradient;
    // Both in seconds. In a loop, startDelay comes before each round.
    float startDelay = 0, durationTime = 1;
    bool isDelayTimeHidden = false; // true: the targets are invisible during startDelay
    bool isPlayOnAwake = true, isLoop = false;

    void Play();
    void onEnabled() override;
    void onFrame() override;

private:
    void Paint(Color color);
    double startTime = 0;
    bool bPlaying = false;
};

} // namespace game
