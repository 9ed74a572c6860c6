#pragma once

#include "engine/core/Component.h"

namespace engine {

// Covers the whole screen with one colour, above everything, and lets it come and go in real time.
class Fader : public Component {
public:
    Color color{0, 0, 0, 1};
    float alpha = 1; // how much it covers now

    // Both answer how many seconds it takes; 0 when it is so already. A whole fade takes 1 / speed seconds.
    float show(float speed = 1); // the screen appears
    float hide(float speed = 1); // the colour comes over it
    bool isFading() const { return speed_ != 0; }

    void onEnabled() override;
    void onDisabled() override;
    void onFrame() override;
    static void drawAll();

private:
    float fade(float to, float speed);
    float speed_ = 0;
};

} // namespace engine
