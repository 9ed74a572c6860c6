#pragma once

#include "engine/widgets/ProgressBar.h"

namespace engine {

// A bar whose value the player chooses, with a finger anywhere on it.
class Slider : public ProgressBar {
public:
    Ref<Object> handle; // sits where the bar ends
    int steps = 0;      // of the value; 0: any

    void set(float value) override;

    void OnPress(bool down);
    void OnDrag(Vector2 by) { follow(); }

protected:
    void show() override;

private:
    void follow();
};

} // namespace engine
