#pragma once

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "engine/draw/Rect.h"

namespace engine {

class Widget;

// A value from 0 to 1 as a bar that fills the widget on its object.
class ProgressBar : public Component {
public:
    Ref<Widget> bar; // grows away from its pivot; a sprite of kind Filled is filled instead. Another one may be set.
    bool vertical = false;
    float margin = 0; // between the edges of the widget and the bar
    Event onChange;   // with the value

    float value() const { return value_; }
    virtual void set(float value); // tells a real change at once

    void onLateFrame() override { show(); }

    struct Fields;

protected:
    virtual void show();
    Rect way() const; // in units of its object

private:
    float value_ = 0;
};

} // namespace engine
