#pragma once

#include <optional>

#include "engine/base/Vector.h"
#include "engine/core/Object.h"

namespace engine {

// Gives the player time to read what has just appeared: its object takes all touches on what lies below it in the tree
// until the time is over. Without it, the second click of a double click presses whatever opens under the finger. A single
// tap is not lost: it is repeated when the time is over.
class ReadingTime : public Component {
public:
    float seconds = 0.5f; // of real time
    float reaction = 0.2f; // an earlier tap was meant for what lay there before

    bool isOver() const { return passed >= seconds; }
    static bool isOverFor(const Object& object); // true if nothing above the object needs time
    static bool isOverForAll(); // for robots

    void onEnabled() override;
    void onFrame() override;

private:
    float passed = 0;
    std::optional<Vector2> tapped;
};

} // namespace engine
