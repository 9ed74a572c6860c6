#pragma once

namespace game {

// Notices, attendance and offers open by themselves when the player comes to the town. Pictures and tests that look at
// something else switch them off.
struct Greetings {
    static inline bool areOn = true;
};

} // namespace game
