#include "engine/core/FramePace.h"

#include <algorithm>
#include <utility>

namespace engine {

static FramePace::Clock::duration inClockTime(double seconds) {
    return std::chrono::duration_cast<FramePace::Clock::duration>(std::chrono::duration<double>(seconds));
}

// If the display is no faster than the limit, drawing waits for it, and it sets the pace. Sleeping until the exact time
// as well would end a little late, and miss one of the display's pictures every few seconds. So frames may then begin
// 3 % earlier, and late ones can catch up: the loop sleeps only if drawing does not wait after all.
FramePace::Clock::time_point FramePace::next(int mostPerSecond) {
    constexpr int rounding = 1; // displayRate is a whole number, and can be 61 for a display of about 60
    const Clock::duration length = inClockTime(1.0 / mostPerSecond);
    const bool followsDisplay = displayRate > 0 && displayRate <= mostPerSecond + rounding;
    due = followsDisplay ? std::max(due, last - length) + inClockTime(0.97 / mostPerSecond) : last + length;
    return due;
}

double FramePace::begin(Clock::time_point now) {
    return std::chrono::duration<double>(now - std::exchange(last, now)).count();
}

} // namespace engine
