#pragma once

#include "engine/core/Object.h"

namespace engine {

class ScrollView;

// Lets the player scroll a view with its scroll bar, by dragging the thumb or by pressing beside the thumb.
class ScrollBar : public Component {
public:
    Ref<ScrollView> view;

    void OnPress(bool down);
    void OnDrag(Vector2 way);

private:
    struct Bar;
    float grabOffset = 0; // distance from the middle of the thumb to the finger that drags it
};

} // namespace engine
