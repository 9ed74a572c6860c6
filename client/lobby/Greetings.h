#pragma once

namespace game {

// Notices, attendance and offers open by themselves when the player comes to the town. Pictures and tests that look at
// something else switch them off.
struct Greetings {
    static inline bool areOn = true;
    static inline bool areGoingOn = false;
};

// The same for the guide's lessons. What they still have to open stays closed.
struct Lessons {
    static inline bool areOn = true;
};

} // namespace game
