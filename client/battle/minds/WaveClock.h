#pragma once

#include <cmath>

#include "client/Game.h"
#include "engine/base/Vector.h"

namespace game {

// Directions from which a wave can come, as the 12 hours of a clock around the ground: 3 and 4 are in front of the
// heroes, 9 and 10 are behind them.
struct WaveClock {
    static Quaternion sideOf(float clock) { return Quaternion::euler(0, clock * 30 - 90, 0); }
    // The rotation of monsters that come from this direction.
    static Quaternion facingOf(float clock) { return Quaternion::euler(0, clock * 30 - 210, 0); }

    // Returns the point outside the battlefield from which a monster walks in. `stand`: where it would stand in the
    // first wave.
    static Vector3 startOf(float clock, Vector3 stand, float groundSize) {
        return sideOf(clock) * stand - facingOf(clock) * Vector3::forward() * (2 * groundSize);
    }
    // Returns the goal of a monster that begins at `place` and looks `ahead`. From the left or right of the screen, all
    // monsters walk side by side: otherwise they would end up in a heap. From the front or back, the way is narrow and
    // leads to the middle.
    static Vector3 goalFrom(Vector3 place, Vector3 ahead) {
        constexpr float fromSide = 0.9f;
        return std::abs(ahead.x) > fromSide ? place - ahead * dot(place, ahead) : Vector3();
    }
};

} // namespace game
