#include <gtest/gtest.h>

#include <utility>

#include "client/settings/PlayerPrefsScript.h"
#include "client/ui/AutoQuality.h"
#include "engine/core/World.h"
#include "engine/draw/Graphics.h"

namespace game {
namespace {

struct Quality : testing::Test {
    void SetUp() override {
        Graphics::setQuality(Graphics::highestQuality);
        World::make("Measures").add<AutoQuality>();
    }
    ~Quality() override {
        World::reset();
        Graphics::setQuality(Graphics::highestQuality);
    }
};

TEST_F(Quality, FallsOnSlowMachines) {
    World::run(20 * 30, 1.0 / 30);
    EXPECT_EQ(Graphics::quality(), 2);
    World::run(10, 0.1); // slow only for a moment, for example while a scene loads
    World::run(20 * 30, 1.0 / 30);
    EXPECT_EQ(Graphics::quality(), 2);
    World::setFocused(false);
    World::run(60, 0.1);
    World::setFocused(true);
    EXPECT_EQ(Graphics::quality(), 2);
    World::run(60, 0.1);
    EXPECT_EQ(Graphics::quality(), 1);
    EXPECT_EQ(AutoQuality::Level(), 1); // stored for the next start
    World::run(200, 0.1);
    EXPECT_EQ(Graphics::quality(), 0);
}

TEST_F(Quality, RisesAgainAndLearnsWhatIsTooMuch) {
    World::run(200, 0.1);
    ASSERT_EQ(Graphics::quality(), 0);
    World::run(60 * 60, 1.0 / 60);
    EXPECT_EQ(Graphics::quality(), 2);

    int rises = 0;
    for (int i = 0, level = 2; i < 60 * 200; i++) { // only the highest level is too slow
        World::frame(Graphics::quality() == 2 ? 0.1 : 1.0 / 60);
        rises += Graphics::quality() > std::exchange(level, Graphics::quality());
    }
    EXPECT_EQ(Graphics::quality(), 1);
    EXPECT_EQ(rises, 1); // the highest level has proved too slow, so the next attempt comes later
}

TEST_F(Quality, DoesNotCountLoading) {
    World::make("Loading_PageDoor");
    World::run(300, 0.1);
    EXPECT_EQ(Graphics::quality(), 2);
}

TEST_F(Quality, StaysWhereThePlayerWantsIt) {
    PlayerPrefsScript::SetInt("QualityLevel", 2);
    World::run(300, 0.1);
    EXPECT_EQ(Graphics::quality(), 2);
}

} // namespace
} // namespace game
