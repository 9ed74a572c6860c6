#pragma once

#include "engine/widgets/Tween.h"

namespace engine {

class TweenPosition : public Tween { // changes the local position of its object
public:
    Vector3 from, to;
    static TweenPosition& begin(Object& object, float duration, Vector3 to);
    void startFromCurrent() override;
    void endAtCurrent() override;

protected:
    void apply(float share) override;
};

} // namespace engine
