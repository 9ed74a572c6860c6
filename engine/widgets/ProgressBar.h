#pragma once

#include "engine/core/Event.h"
#include "engine/core/Object.h"
#include "engine/draw/Rect.h"

namespace engine {

class Widget;

// Shows a value from 0 to 1 as a bar within the widget on its object.
class ProgressBar : public Component {
public:
    // A sprite is as long as the bar, and its "fill" shows the value; one of kind Filled keeps its size and direction.
    // Sprites of the kinds Simple and Tiled and other widgets grow away from their pivot.
    Ref<Widget> bar;
    Ref<Widget> lost; // like bar: shows the value before a loss and shrinks to the new one
    float lostSeconds = 0.5f;
    bool vertical = false;
    float margin = 0; // between the edges of the widget and the bar
    EventWith<float> onChange; // with the value

    float value() const { return value_; }
    virtual void set(float value); // raises onChange if the value differs
    void forgetLoss() { shownLoss = value_; } // shows only the value

    void onEnabled() override { shownLoss = value_; }
    void onLateFrame() override;

    struct Fields;

protected:
    virtual void show();
    Rect way() const; // the room for the bar, in units of its object

private:
    void showPart(Widget* part, float share) const;
    float value_ = 0, shownLoss = 0, lossSpeed = 0;
};

} // namespace engine
