#pragma once

#include "engine/widgets/Tween.h"

namespace engine {

class TweenRotation : public Tween { // degrees, so it can turn more than once around
public:
    Vector3 from, to;
    static TweenRotation& begin(Object& object, float duration, Vector3 to);
    void startFromCurrent() override;
    void endAtCurrent() override;

protected:
    void apply(float share) override;
};

} // namespace engine
