#pragma once

#include "client/presentation/ObjectAnimator.h"
#include "engine/base/Vector.h"
#include "engine/motion/Curve.h"

namespace game {

// Moves its object from one position in the world to another.
class TransformMove final : public ObjectAnimator {
public:
    Vector3 startPosition, endPosition;
    bool isKeepStartPosition = false; // starts at the object's present position instead of startPosition
    Curve speedCurve;
    float durationTime = 1;
    bool isAutoDestruction = true; // ends the effect when the object arrives

    // Plays a copy of the effect at the position of `from`. The effect's parts fly from there to `to` or, if `to` is
    // null, to their own endPosition. Returns the seconds of the longest flight.
    static float Fly(const Ref<Object>& effect, Object& from, const Object* to);

    void Play() override;

    void onEnabled() override;
    void onStarted() override;
    void onFrame() override;

private:
    double startTime = 0;
};

} // namespace game
