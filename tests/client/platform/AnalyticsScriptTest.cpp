#include "client/platform/AnalyticsScript.h"

#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/core/World.h"

using namespace game;

TEST(AnalyticsScript, WarnsAfterFiveSlowSeconds) {
    AnalyticsScript::Instance();
    World::setTargetFrameRate(30);
    World::run(21 * 25, 1.0 / 25);
    LogCapture log;
    World::run(24 * 10, 1.0 / 24); // smooth: 80 % of the target frame rate are enough
    World::run(20 * 30, 1.0 / 20); // 31 smooth and 30 slow seconds so far: no reason for a warning
    EXPECT_FALSE(log.contains("[FPS]"));
    World::run(20 * 10, 1.0 / 20);
    EXPECT_TRUE(log.contains("[FPS] Low FPS 20"));
    World::reset();
}
