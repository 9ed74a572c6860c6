/*
 * Computes how far an animation has come between two values and writes the result to an object.
 * Start sets the clock, Advance reads it and returns the value for this moment, and Apply puts
 * such a value into the target's transform. Changing ignoreTimeScale between Start and Advance
 * would compare two different clocks.
 */
#include "client/presentation/CurveMotion.h"

#include <cmath>

#include "engine/core/Time.h"

namespace game {

double CurveMotion::Now() const { return ignoreTimeScale ? realTime() : gameTime(); }

void CurveMotion::Start() {
    startTime = Now();
    isPlaying = true;
}

Vector3 CurveMotion::At(float share) const {
    const float way = animationCurve.at(share); // can be below 0 or above 1, so that things swing past their goal
    return from * (1 - way) + to * way;
}

std::optional<Vector3> CurveMotion::Advance() {
    auto passed = static_cast<float>(Now() - startTime) - startDelay;
    if (!isPlaying || passed < 0) return {};
    // A duration of 0 jumps to the end, which also avoids dividing by zero below. ONCE returns its
    // final value a single time, because isPlaying is false afterwards.
    if (duration <= 0 || (passed >= duration && playStyle == PLAY_STYLE::ONCE)) {
        isPlaying = playStyle != PLAY_STYLE::ONCE;
        return At(1);
    }
    if (passed >= duration && playStyle == PLAY_STYLE::LOOP) {
        passed = std::fmod(passed, duration);
        startTime = Now() + passed;
    }
    // PINGPONG comes here with shares above 1, for example 2.5, and the curve reflects them.
    return At(passed / duration);
}

void CurveMotion::Apply(Object& target, Vector3 value) const {
    Transform& place = target.transform();
    switch (animationType) {
        case ANIMATION_TYPE::LOCAL_POSITION: return place.setLocalPosition(value);
        case ANIMATION_TYPE::WORLD_POSITION: return place.setPosition(value);
        case ANIMATION_TYPE::ROTATION: return place.setLocalRotation(Quaternion::euler(value));
        case ANIMATION_TYPE::SCALE: return place.setLocalScale(value);
    }
}

} // namespace game
