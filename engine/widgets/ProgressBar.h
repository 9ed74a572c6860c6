#pragma once

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "engine/draw/Rect.h"

namespace engine {

class Widget;

// Shows a value from 0 to 1 as a bar.
class ProgressBar : public Component {
public:
    // The widget that shows the value: by its length or, if it is a Sprite of kind Sliced or Filled, by its `fill`.
    Ref<Widget> bar;
    Ref<Widget> lost; // like `bar`, but after a loss it shows the old value and shrinks to the new one
    float lostSeconds = 0.5f;
    bool vertical = false;
    float margin = 0; // between the bar and the edges of the object's widget
    EventWith<float> onChange; // passes the value

    float value() const { return value_; }
    virtual void set(float value); // raises onChange if the value differs
    void forgetLoss() { shownLoss = value_; } // ends the display of the last loss

    void onEnabled() override { shownLoss = value_; }
    void onLateFrame() override;

    struct Fields;

protected:
    virtual void show();
    Rect barArea() const; // in the object's local space

private:
    void showPart(Widget* part, float share) const;
    float value_ = 0, shownLoss = 0, lossSpeed = 0;
};

} // namespace engine
