#pragma once

#include "client/presentation/ObjectAnimator.h"
#include "engine/base/Vector.h"
#include "engine/motion/Curve.h"

namespace game {

// Moves its object from one place in the world to another.
class TransformMove final : public ObjectAnimator {
public:
    Vector3 startPosition, endPosition;
    bool isKeepStartPosition = false; // starts where the object is
    Curve speedCurve;
    float durationTime = 1;
    bool isAutoDestruction = true; // ends the effect when it arrives

    // Plays a copy of the effect at one object, and moves its parts from there to the other, if there is one. Returns the
    // seconds of the longest move.
    static float Fly(const Ref<Object>& effect, Object& from, const Object* to);

    void Play() override;

    void onEnabled() override;
    void onStarted() override;
    void onFrame() override;

private:
    double startTime = 0;
};

} // namespace game
