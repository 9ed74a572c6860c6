/*
 * Checks two rules for work on another thread: what the function captured is destroyed on the main
 * thread, even if the Background goes first, and an exception from the function comes out of
 * wait(). The first test steers the function with two atomic flags, so that the Background leaves
 * its scope while the function still runs.
 */
#include "engine/core/Background.h"

#include <gtest/gtest.h>

#include <atomic>
#include <stdexcept>
#include <thread>

#include "engine/core/World.h"
#include "tests/Soon.h"

using namespace engine;

namespace {

const auto mainThread = std::this_thread::get_id();

// The function of a Background may hold an object or an asset, which only the main thread may destroy.
TEST(Background, FreesWhatItHoldsOnTheMainThreadThoughNobodyWaits) {
    struct Held {
        std::atomic<bool>& freed;
        std::thread::id& by;
        // `by` is written before `freed`, so whoever sees `freed` set can read the plain `by`
        // without a race.
        ~Held() { by = std::this_thread::get_id(), freed = true; }
    };
    std::atomic<bool> freed = false, begun = false, mayEnd = false;
    std::thread::id by;
    {
        Background work([&begun, &mayEnd, held = std::make_shared<Held>(freed, by)] {
            begun = true;
            mayEnd.wait(false);
        });
        EXPECT_TRUE(soon([&] { return begun.load(); }));
        EXPECT_FALSE(work.isDone());
    }
    // The function is still blocked on `mayEnd`, so its captures must be alive although the
    // Background is gone.
    EXPECT_FALSE(freed);
    mayEnd = true;
    mayEnd.notify_all();
    EXPECT_TRUE(soonInGame([&] { return freed.load(); }));
    EXPECT_EQ(by, mainThread);
    World::reset();
}

TEST(Background, PassesFailuresToWhoWaits) {
    Background work([] { throw std::runtime_error("broken"); });
    EXPECT_THROW(work.wait(), std::runtime_error);
    EXPECT_TRUE(work.isDone());
}

} // namespace
