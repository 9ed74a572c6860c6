#pragma once

#include "engine/core/Component.h"

namespace engine {

// Covers the whole screen with a colour that fades in and out in real time.
class Fader : public Component {
public:
    Color color{0, 0, 0, 1};
    float alpha = 1; // 0: the screen is visible, 1: it is covered

    // Both functions return the duration in seconds, or 0 if nothing changes. A whole fade takes 1 / speed seconds.
    float show(float speed = 1); // uncovers the screen
    float hide(float speed = 1); // covers the screen

    void onEnabled() override;
    void onDisabled() override;
    void onFrame() override;
    static void drawAll();

private:
    float fade(float to, float speed);
    float speed_ = 0;
};

} // namespace engine
