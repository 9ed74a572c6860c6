#pragma once

#include <cmath>

#include "client/Game.h"
#include "engine/base/Vector.h"

namespace game {

// Twelve clock positions around the ground of a battle; 3 is where the heroes look.
struct WaveClock {
    static Quaternion sideOf(float clock) { return Quaternion::euler(0, clock * 30 - 90, 0); }
    // Of whoever comes from there.
    static Quaternion facingOf(float clock) { return Quaternion::euler(0, clock * 30 - 210, 0); }

    // Where a monster of a later wave begins, whose place is `stand` in the first one.
    static Vector3 startOf(float clock, Vector3 stand, float groundSize) {
        return sideOf(clock) * stand - facingOf(clock) * Vector3::forward() * (2 * groundSize);
    }
    // Where it walks from there. From the sides all keep their places, or they would arrive in a heap. At the front and the
    // rear the way is narrow, and leads to the middle.
    static Vector3 goalFrom(Vector3 place, Vector3 ahead) {
        constexpr float fromSide = 0.9f;
        return std::abs(ahead.x) > fromSide ? place - ahead * dot(place, ahead) : Vector3();
    }
};

} // namespace game
