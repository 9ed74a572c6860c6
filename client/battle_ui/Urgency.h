#pragma once

#include <optional>

#include "client/Game.h"

namespace game {

struct UnitSign;

// The clocks of dangers that run at a moment. The sign of the one that runs out first is the largest, and what is less
// important steps back while any of them runs.
struct Urgency {
    std::optional<float> first; // seconds until it happens; nothing: no clock runs
    int together = 0; // dangers that happen at that moment

    static Urgency Now();
    bool IsFirst(const UnitSign& sign) const;
    float SizeOf(const UnitSign& sign) const; // 1 is the usual one
};

} // namespace game
