/*
 * Checks that DrawnAside shifts an object as seen between frames, while the object's own hooks
 * find it unshifted. Walker moves the unit in physics steps and records the farthest it has ever
 * seen itself aside; the tests read positions after World::frame, where the shift must show.
 * Figure also has a StepSmoother, so both components must work together.
 */
#include "engine/motion/DrawnAside.h"

#include <gtest/gtest.h>

#include "engine/core/Steps.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/motion/StepSmoother.h"

using namespace engine;

namespace {

// Walks along x. Its hooks run in physics steps, in which DrawnAside must not shift the object.
class Walker : public Component {
public:
    float speed = 1, farthestAside = 0;
    void onCreated() override { liveInSteps(object()); }
    void onPhysicsStep() override {
        look();
        transform().setPosition(transform().position() + Vector3{speed * stepLength(), 0, 0});
    }
    void onLateFrame() override { look(); }
    void look() { farthestAside = std::max(farthestAside, std::abs(transform().position().z)); }
};

struct Aside : testing::Test {
    Object& unit = World::make("Unit");
    Walker& walker = unit.add<Walker>();
    DrawnAside& drawn = unit.add<DrawnAside>();
    Object& ring = unit.addChild("Ring");
    Object& figure = unit.addChild("Figure");
    Aside() { figure.add<StepSmoother>(); }
    ~Aside() override { World::reset(); }
};

TEST_F(Aside, IsSeenInFramesOnly) {
    World::run(5);
    drawn.set({0, 0, 0.4f});
    const float begin = figure.transform().position().x;
    for (int i = 0; i < 60; i++) {
        World::frame(1.0 / 60);
        EXPECT_FLOAT_EQ(ring.transform().position().z, 0.4f);
        EXPECT_NEAR(figure.transform().position().z, 0.4f, 1e-5f);
        // At speed 1, each frame of 1/60 s has to add exactly its share.
        EXPECT_NEAR(figure.transform().position().x - begin, static_cast<float>(i + 1) / 60,
                    1e-4f); // moves as evenly as without DrawnAside
    }
    EXPECT_EQ(walker.farthestAside, 0);
    drawn.setEnabled(false);
    // Disabling takes the shift away at once, without another frame.
    EXPECT_EQ(unit.transform().position().z, 0);
}

TEST_F(Aside, CountsWhereItIsPlacedInAFrame) {
    drawn.set({0, 0, 0.4f});
    World::run(5);
    walker.speed = 0;
    // Set while the shift is showing, this position counts as the unshifted place, so z becomes
    // 0.4 again afterwards.
    unit.transform().setPosition({3, 0, 0});
    World::run(5);
    EXPECT_EQ(unit.transform().position(), Vector3(3, 0, 0.4f));
    EXPECT_EQ(walker.farthestAside, 0);
}

} // namespace
