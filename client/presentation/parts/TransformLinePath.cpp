/*
 * Moves an object along a polyline by distance travelled. onStarted measures the segments once,
 * Play sets the clock and the origin, and onFrame turns elapsed time through speedCurve into a
 * distance, which At converts to a point. At the end of a pass it loops, or stops and may end the
 * effect.
 */
#include "client/presentation/parts/TransformLinePath.h"

#include "client/presentation/ParticleTerminator.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"

namespace game {

void TransformLinePath::onEnabled() {
    if (isPlayOnAwake) Play();
}

void TransformLinePath::onStarted() {
    // Points at x = 0, 3 and 7 get the distances 3, 4 and 0, the distancePositions 0, 3 and 7, and
    // a total of 7.
    totalDistance = 0;
    for (size_t i = 0; i < lines.size(); i++) {
        lines[i].distancePosition = totalDistance;
        lines[i].distance = i + 1 < lines.size() ? distance(lines[i].pt, lines[i + 1].pt) : 0;
        totalDistance += lines[i].distance;
    }
    onFrame();
}

void TransformLinePath::Play() {
    isStopRequest = false;
    isPlaying = true;
    startTime = gameTime();
    // Taken from this component's object even if another object is moved. Looping does not read it
    // again, so each pass starts from the same place.
    origin = transform().position();
}

Vector3 TransformLinePath::At(float travelled) const {
    // Needs at least one point, because size() - 1 would wrap around for an empty list; onFrame
    // checks this. The search runs backwards to the last point that is not beyond the distance.
    size_t last = lines.size() - 1;
    while (last > 0 && lines[last].distancePosition > travelled) last--;
    const auto& from = lines[last];
    // The last point has no successor, and two equal points have a distance of 0 that must not be
    // a divisor.
    if (last + 1 == lines.size() || from.distance <= 0) return from.pt;
    // With the points 0, 3 and 7, a distance of 5 lies in the second segment: (5 - 3) / 4 = 0.5,
    // halfway from 3 to 7.
    return mix(from.pt, lines[last + 1].pt, (travelled - from.distancePosition) / from.distance);
}

void TransformLinePath::onFrame() {
    if (!isPlaying) return;
    const float lapsedTime = gameTime() - startTime;
    Object* mover = pathMovingObject ? pathMovingObject.get() : &object();
    if (!lines.empty())
        mover->transform().setPosition(origin + At(speedCurve.at(lapsedTime / durationTime) * totalDistance));
    if (lapsedTime < durationTime) return;
    // A stop request takes effect here, after the current pass has reached its end.
    if (isLoop && !isStopRequest) {
        startTime = gameTime();
        return;
    }
    isPlaying = false;
    if (isAutoDestruction) ParticleTerminator::End(object());
}

RECORD(TransformLinePoint) { FIELDS(pt); }

REGISTER(TransformLinePath, ObjectAnimator) {
    FIELDS(lines, pathMovingObject, speedCurve, durationTime, isAutoDestruction);
}

} // namespace game
