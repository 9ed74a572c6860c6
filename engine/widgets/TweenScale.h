#pragma once

#include "engine/widgets/Tween.h"

namespace engine {

class TweenScale : public Tween {
public:
    Vector3 from{1, 1, 1}, to{1, 1, 1};
    static TweenScale& begin(Object& object, float duration, Vector3 to);
    void startFromCurrent() override;
    void endAtCurrent() override;

protected:
    void apply(float share) override;
};

} // namespace engine
