// Tests when the main loop begins its frames, with a simulated display.
#include <gtest/gtest.h>

#include <cmath>

#include "engine/base/Random.h"
#include "engine/core/FramePace.h"

namespace engine {
namespace {

struct Result {
    double perSecond = 0;
    double unevenShare = 0; // share of the frames that are shown for a longer or shorter time than most
};

// Simulates a minute of frames that take 3 to 5 ms to draw. With `drawingWaits`, drawing pauses while more than one
// finished frame waits for the display.
Result simulate(double refreshRate, int limit, bool drawingWaits = true) {
    using Clock = FramePace::Clock;
    const auto later = [](Clock::time_point from, double seconds) {
        return from + std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(seconds));
    };
    FramePace pace;
    Random random(1);
    const Clock::time_point start = Clock::now();
    Clock::time_point now = start;
    const int usual = std::max(1, static_cast<int>(std::lround(refreshRate / limit))), count = 60 * limit;
    int uneven = 0;
    double refresh = 0; // number of the refresh that shows the last frame
    for (int frame = 0; frame < count; frame++) {
        const Clock::time_point next = pace.next(limit);
        if (next > now) now = later(next, random.range(0.00005f, 0.0003f)); // a sleep always ends a little late
        pace.begin(now);
        now = later(now, random.range(0.003f, 0.005f));
        const double drawnAt = std::chrono::duration<double>(now - start).count() * refreshRate;
        const double before = std::exchange(refresh, std::max(std::floor(drawnAt), refresh) + 1);
        uneven += refresh - before != usual;
        if (drawingWaits) now = std::max(now, later(start, before / refreshRate));
    }
    return {count / std::chrono::duration<double>(now - start).count(), static_cast<double>(uneven) / count};
}

struct Display : testing::Test {
    ~Display() override { FramePace::displayRate = 0; }
};

TEST_F(Display, ShowsEachFrameForOnePicture) {
    for (double rate : {50.0, 59.94, 60.0, 60.3}) {
        FramePace::displayRate = static_cast<int>(rate);
        const Result result = simulate(rate, 60);
        EXPECT_NEAR(result.perSecond, rate, 0.1);
        EXPECT_LT(result.unevenShare, 0.001) << rate;
    }
}

TEST_F(Display, DoesNotRaiseTheLimit) {
    FramePace::displayRate = 60;
    EXPECT_NEAR(simulate(60, 60, false).perSecond, 60, 2) << "although drawing does not wait for it";
    EXPECT_NEAR(simulate(60, 30).perSecond, 30, 0.5);
    EXPECT_LT(simulate(60, 30).unevenShare, 0.1);
    FramePace::displayRate = 144;
    EXPECT_NEAR(simulate(144, 60).perSecond, 60, 1);
}

} // namespace
} // namespace engine
