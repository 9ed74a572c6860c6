#include "engine/core/FramePace.h"

#include <algorithm>
#include <utility>

namespace engine {

static FramePace::Clock::duration inClockTime(double seconds) {
    return std::chrono::duration_cast<FramePace::Clock::duration>(std::chrono::duration<double>(seconds));
}

// If vertical sync sets the pace, allows 3 % more frames than `maxPerSecond`, because a sleep of the main loop could
// miss a refresh of the display.
FramePace::Clock::time_point FramePace::next(int maxPerSecond) {
    constexpr int rounding = 1; // displayRate is rounded: a display of about 60 Hz can report 61
    const Clock::duration length = inClockTime(1.0 / maxPerSecond);
    const bool followsDisplay = displayRate > 0 && displayRate <= maxPerSecond + rounding;
    due = followsDisplay ? std::max(due, last - length) + inClockTime(0.97 / maxPerSecond) : last + length;
    return due;
}

double FramePace::begin(Clock::time_point now) {
    return std::chrono::duration<double>(now - std::exchange(last, now)).count();
}

} // namespace engine
