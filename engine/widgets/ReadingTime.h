#pragma once

#include <optional>

#include "engine/base/Vector.h"
#include "engine/core/Object.h"

namespace engine {

// Gives the player time to read what has just appeared, for example a question about money: until the time is over, the
// object's children get no touches. A single tap is not lost: it is repeated when the time is over. Screens without a
// ReadingTime ignore only the second press of a double click, see Touches::isUnseen.
class ReadingTime : public Component {
public:
    float seconds = 0.5f; // real time
    float reaction = 0.2f; // seconds in which taps are ignored, since they were meant for the previous screen

    bool isOver() const { return passed >= seconds; }
    static bool isOverFor(const Object& object); // also true if no ReadingTime applies to the object
    static bool isOverForAll(); // for automated players in tests

    void onEnabled() override;
    void onFrame() override;

private:
    float passed = 0;
    std::optional<Vector2> tapped;
};

} // namespace engine
