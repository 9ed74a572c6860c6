#pragma once

#include "engine/widgets/ProgressBar.h"

namespace engine {

// A bar whose value the player sets by touching it anywhere.
class Slider : public ProgressBar {
public:
    Ref<Object> handle;
    int steps = 0; // number of steps from one end of the slider to the other; 0: continuous

    void set(float value) override;

    void OnPress(bool down);
    void OnDrag(Vector2 by) { follow(); }

protected:
    void show() override;

private:
    void follow();
};

} // namespace engine
