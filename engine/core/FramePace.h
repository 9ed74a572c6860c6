#pragma once

#include <chrono>

namespace engine {

// Decides when the main loop begins a frame.
class FramePace {
public:
    using Clock = std::chrono::steady_clock;

    // Pictures per second of the display that drawing waits for; 0 if it waits for none.
    static inline int displayRate = 0;

    Clock::time_point next(int mostPerSecond); // the earliest time for the next frame
    double begin(Clock::time_point now); // returns the seconds since the frame before

private:
    Clock::time_point last = Clock::now(), due = last;
};

} // namespace engine
