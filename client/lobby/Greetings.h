#pragma once

namespace game {

// The panels that open by themselves when the player comes to the town: notices, attendance books and offers. Tests and
// screenshots of something else switch them off.
struct Greetings {
    static inline bool areOn = true;
    static inline bool areGoingOn = false;
};

// The same switch for the steps of the tutorial. Locked features stay locked, unlike with Tutorial::bNoTutorial.
struct Lessons {
    static inline bool areOn = true;
};

} // namespace game
