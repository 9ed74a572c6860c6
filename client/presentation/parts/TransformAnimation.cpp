/*
 * Plays a timed motion on one transform between two vectors. Enabling it stores the target's local
 * position, rotation and scale and fixes both end values. Each frame then turns the game time
 * since the start into a mixed vector, which Apply writes to the property that animationType
 * selects. Disabling writes the stored value of that property back.
 */
#include "client/presentation/parts/TransformAnimation.h"

#include <cmath>

#include "client/presentation/Jitter.h"
#include "engine/core/Object.h"
#include "engine/core/Time.h"

namespace game {

void TransformAnimation::onEnabled() {
    // Has to come before the transform is read, as target stays null until then if none was set.
    if (!target) target = object();
    const Transform& place = target->transform();
    initalPosition = place.localPosition();
    initalRotation = place.localRotation();
    initalScale = place.localScale();
    startTime = gameTime();
    // The random offsets are drawn once per enabling, so all passes of a loop run between the same
    // two values.
    startN = enableJitter ? start + jitter(random, startJitter) : start;
    endN = enableJitter ? end + jitter(random, endJitter) : end;
    // Without a delay, the target takes its first value at once instead of showing its old place
    // until the next frame.
    onFrame();
}

void TransformAnimation::Apply(Vector3 value) {
    if (!target) return;
    Transform& place = target->transform();
    if (animationType == AnimationType::Position) {
        place.setLocalPosition(isLocal ? initalPosition + value : value);
    } else if (animationType == AnimationType::Rotation) {
        // The angles were mixed as plain numbers before this conversion, so a motion through a
        // large angle is not cut to the shortest turn.
        const Quaternion turn = Quaternion::euler(value);
        place.setLocalRotation(isLocal ? initalRotation * turn : turn);
    } else {
        place.setLocalScale(isLocal ? Vec3Mul(initalScale, value) : value);
    }
}

void TransformAnimation::onFrame() {
    const float passed = static_cast<float>(gameTime() - startTime) - startDelay;
    // During the delay nothing is written: the target keeps its old transform before the first
    // pass and the end value between looped passes.
    if (passed < 0) return;
    if (passed > durationTime) {
        if (animationWrap == AnimationWrap::Loop) startTime = gameTime();
        return Apply(endN);
    }
    // With the default duration and exponent of 0.5, 0.125 seconds give 0.25 to the power 0.5 =
    // 0.5, so half the way is done after a quarter of the time. A duration of 0 goes straight to
    // the end value, which avoids dividing by zero.
    Apply(mix(startN, endN, durationTime > 0 ? std::pow(passed / durationTime, accelaration) : 1));
}

void TransformAnimation::onDisabled() {
    if (!target) return;
    Transform& place = target->transform();
    if (animationType == AnimationType::Position) place.setLocalPosition(initalPosition);
    else if (animationType == AnimationType::Rotation) place.setLocalRotation(initalRotation);
    else place.setLocalScale(initalScale);
}

REGISTER(TransformAnimation, Component) {
    FIELDS(animationType, animationWrap, start, end, enableJitter, startJitter, endJitter, startDelay, durationTime,
           accelaration, isLocal, target);
}

} // namespace game
