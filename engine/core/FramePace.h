#pragma once

#include <chrono>

namespace engine {

// Decides when the main loop begins a frame.
class FramePace {
public:
    using Clock = std::chrono::steady_clock;

    // The refresh rate of the display in Hz if drawing waits for vertical sync, otherwise 0.
    static inline int displayRate = 0;

    Clock::time_point next(int maxPerSecond); // the earliest time for the next frame
    double begin(Clock::time_point now); // call this when a frame begins; returns the seconds since the previous frame

private:
    Clock::time_point last = Clock::now(), due = last;
};

} // namespace engine
