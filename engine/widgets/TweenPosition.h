#pragma once

#include "engine/widgets/Tween.h"

namespace engine {

class TweenPosition : public Tween { // moves its object within the parent
public:
    Vector3 from, to;
    static TweenPosition& begin(Object& object, float duration, Vector3 to);
    void startFromCurrent() override;
    void endAtCurrent() override;

protected:
    void apply(float share) override;
};

} // namespace engine
