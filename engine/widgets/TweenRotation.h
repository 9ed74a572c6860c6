#pragma once

#include "engine/widgets/Tween.h"

namespace engine {

// Turns its object. `from` and `to` are angles in degrees: from 0 to 720, the object turns around twice.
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
