#pragma once

#include "engine/widgets/Tween.h"

namespace engine {

class TweenColor : public Tween { // changes the colour of the widget on its object
public:
    Color from, to;
    static TweenColor& begin(Object& object, float duration, Color to);
    void startFromCurrent() override;
    void endAtCurrent() override;

protected:
    void apply(float share) override;
};

} // namespace engine
