#pragma once

#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace engine {

class Widget;

// A value from 0 to 1 as a bar, with a handle if the player may move it. Its object carries the widget that
// it fills.
class Slider : public Component {
public:
    Ref<Widget>
        bar; // grows with the value, away from its pivot; a sprite with a fill direction is filled instead
    Ref<Object> handle; // sits where the bar ends
    bool vertical = false;
    int steps = 0;    // of the value; 0: any
    float margin = 0; // between the ends of the widget and those of the way
    Event onChange;   // with the value

    float value() const { return value_; }
    void set(float value); // tells a real change at once, also from code

    void OnPress(bool down);
    void OnDrag(Vector2 by);
    void onCreated() override { show(); }
    void onEnabled() override { show(); }

    struct Fields;

private:
    void show();
    void follow();
    float value_ = 0;
};

} // namespace engine
