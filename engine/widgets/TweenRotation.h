#pragma once

#include "engine/widgets/Tween.h"

namespace engine {

class TweenRotation : public Tween { // in degrees, so that the object can turn around more than once
public:
    Vector3 from, to;
    static TweenRotation& begin(Object& object, float duration, Vector3 to);
    void startFromCurrent() override;
    void endAtCurrent() override;

protected:
    void apply(float share) override;
};

} // namespace engine
