#pragma once

#include "engine/core/Object.h"

namespace engine {

class ScrollView;

// Lets the player move a scroll view by its thumb, which follows the finger. A press beside the thumb brings it there.
class ScrollBar : public Component {
public:
    Ref<ScrollView> view;

    void OnPress(bool down);
    void OnDrag(Vector2 way);

private:
    struct Bar;
    float held = 0; // from the middle of the thumb to the finger
};

} // namespace engine
