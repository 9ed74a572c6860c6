#pragma once

namespace game {

// The greetings: panels that open by themselves when the player comes to the town, such as notices, attendance books
// with daily gifts, and offers. Tests of other screens switch them off.
struct Greetings {
    static inline bool areOn = true;
    static inline bool areGoingOn = false;
};

// Tests can switch off the steps of the tutorial here. The features that the tutorial unlocks then stay locked.
struct Lessons {
    static inline bool areOn = true;
};

} // namespace game
