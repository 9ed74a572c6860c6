#include "engine/core/FramePace.h"

#include <algorithm>
#include <utility>

namespace engine {

static FramePace::Clock::duration inClockTime(double seconds) {
    return std::chrono::duration_cast<FramePace::Clock::duration>(std::chrono::duration<double>(seconds));
}

// A display that is no faster than the limit sets the pace: drawing waits for it. A sleep ends a little late, so sleeping as
// well would miss one of its pictures every few seconds. The limit is then slightly higher, late frames can catch up, and the
// loop sleeps only if drawing does not wait after all.
FramePace::Clock::time_point FramePace::next(int mostPerSecond) {
    constexpr int rounding = 1; // displays of 59.94 and 60.3 pictures per second report 59 or 60
    const Clock::duration length = inClockTime(1.0 / mostPerSecond);
    const bool followsDisplay = displayRate > 0 && displayRate <= mostPerSecond + rounding;
    due = followsDisplay ? std::max(due, last - length) + inClockTime(0.97 / mostPerSecond) : last + length;
    return due;
}

double FramePace::begin(Clock::time_point now) {
    return std::chrono::duration<double>(now - std::exchange(last, now)).count();
}

} // namespace engine
