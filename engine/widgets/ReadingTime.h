#pragma once

#include "engine/core/Object.h"

namespace engine {

// Gives the player time to read what has just appeared: its object takes all touches on what lies below it in the tree
// until the time is over. Without it, the second click of a double click presses whatever opens under the finger.
class ReadingTime : public Component {
public:
    float seconds = 0.5f; // of real time

    bool isOver() const { return passed >= seconds; }
    static bool isOverFor(const Object& object); // true if nothing above the object needs time
    static bool isOverForAll(); // for robots

    void onEnabled() override { passed = 0; }
    void onFrame() override;

private:
    float passed = 0;
};

} // namespace engine
