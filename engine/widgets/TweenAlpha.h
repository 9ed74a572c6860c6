#pragma once

#include "engine/widgets/Tween.h"

namespace engine {

// Changes the alpha of the widget or panel on its object. If there is neither, adds a widget to fade the children.
class TweenAlpha : public Tween {
public:
    float from = 1, to = 1;
    static TweenAlpha& begin(Object& object, float duration, float to);
    void startFromCurrent() override;
    void endAtCurrent() override;

protected:
    void apply(float share) override;
};

} // namespace engine
