#pragma once

#include <vector>

#include "client/presentation/ObjectAnimator.h"
#include "engine/base/Vector.h"
#include "engine/motion/Curve.h"

namespace game {

struct TransformLinePoint {
    Vector3 pt; // relative to the position where the path begins
    // distance: metres to the next point. distancePosition: metres from the first point.
    float distance = 0, distancePosition = 0;
};

// Moves an object along a line through several points.
class TransformLinePath final : public ObjectAnimator {
public:
    std::vector<TransformLinePoint> lines;
    Ref<Object> pathMovingObject; // null: the object of this component
    Curve speedCurve;
    float durationTime = 1;
    bool isAutoDestruction = true; // ends the effect when the object arrives

    void Play() override;

    void onEnabled() override;
    void onStarted() override;
    void onFrame() override;

private:
    Vector3 At(float distance) const;

    float totalDistance = 0;
    Vector3 origin;
    double startTime = 0;
};

} // namespace game
