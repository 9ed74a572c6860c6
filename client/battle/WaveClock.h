#pragma once

#include "client/Game.h"
#include "engine/base/Vector.h"

namespace game {

// Twelve clock positions around the ground of a battle; 3 is where the heroes look.
struct WaveClock {
    static Quaternion sideOf(float clock) { return Quaternion::euler(0, clock * 30 - 90, 0); }
    // Of whoever comes from there.
    static Quaternion facingOf(float clock) { return Quaternion::euler(0, clock * 30 - 210, 0); }

    // Where a monster of a later wave begins, whose place is `stand` in the first one. It walks to the middle of the ground.
    static Vector3 startOf(float clock, Vector3 stand, float groundSize) {
        return sideOf(clock) * stand - facingOf(clock) * Vector3::forward() * (2 * groundSize);
    }
};

} // namespace game
