#include "engine/core/FramePace.h"

#include <algorithm>
#include <utility>

namespace engine {

static FramePace::Clock::duration inClockTime(double seconds) {
    return std::chrono::duration_cast<FramePace::Clock::duration>(std::chrono::duration<double>(seconds));
}

// If drawing waits for a display whose refresh rate is within the limit, the display alone sets the pace. The returned
// time is then 3 % early, so that the main loop does not sleep: a sleep always ends a little late, and would miss a
// refresh every few seconds. If drawing does not wait after all, the sleep still limits the frame rate.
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
