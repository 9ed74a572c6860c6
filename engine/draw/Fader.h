#pragma once

#include "engine/core/Component.h"

namespace engine {

// Covers the whole screen with one colour, above everything, and fades it in or out in real time. The colour has fully
// come before the next frame is drawn when the speed says so.
class Fader : public Component {
public:
    Color color{0, 0, 0, 1};
    float alpha = 1; // how much it covers now

    // Both answer how many seconds it takes: the way left, over speed (1 a second); 0 when it is there already.
    float fadeIn(float speed = 1);  // the screen appears; then the component switches itself off
    float fadeOut(float speed = 1); // the screen disappears
    bool isFading() const { return speed_ != 0; }

    void onFrame() override;

private:
    float speed_ = 0;
};

} // namespace engine
