#pragma once

#include "engine/widgets/Tween.h"

namespace engine {

// Turns its object. The angles are in degrees, so that the object can turn around more than once.
class TweenRotation : public Tween {
public:
    Vector3 from, to;
    static TweenRotation& begin(Object& object, float duration, Vector3 to);
    void startFromCurrent() override;
    void endAtCurrent() override;

protected:
    void apply(float share) override;
};

} // namespace engine
