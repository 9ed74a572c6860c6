#pragma once

#include "engine/widgets/Tween.h"

namespace engine {

class TweenSize : public Tween { // changes width and height of the widget on its object
public:
    Vector2 from, to;
    static TweenSize& begin(Object& object, float duration, Vector2 to);
    void startFromCurrent() override;
    void endAtCurrent() override;

protected:
    void apply(float share) override;
};

} // namespace engine
