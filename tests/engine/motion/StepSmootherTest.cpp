/*
 * Checks that a figure below a physics-driven unit is drawn moving evenly, though the unit itself
 * moves only in steps of 0.02 s. The fixture builds the unit with a mover, hangs the smoothed
 * figure below it and runs a few steps; the tests then advance the world by frames of other
 * lengths and compare what is drawn with the speed. Limbs turned by an animation, pauses in
 * stepping and jumps are covered too. Time scale, step length and pose display are set for the
 * whole engine.
 */
#include "engine/motion/StepSmoother.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/core/Steps.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"
#include "engine/motion/Animator.h"

using namespace engine;

namespace {

class Mover : public Component {
public:
    float speed = 2;
    void onPhysicsStep() override {
        transform().setPosition(transform().position() + Vector3{speed * stepLength(), 0, 0});
    }
};

struct Smoothing : testing::Test {
    Object& unit = World::make("Unit");
    Mover& mover = unit.add<Mover>();
    Object& figure = unit.addChild("Figure");
    Smoothing() {
        // The turn and the scale of the parent make a mix-up of local and world positions visible:
        // the figure's local height of 1 is a world height of 2.
        unit.transform().setLocalRotation(Quaternion::euler(0, 90, 0));
        unit.transform().setLocalScale({2, 2, 2});
        figure.transform().setLocalPosition({0, 1, 0});
        figure.add<StepSmoother>();
        World::run(5, 0.02);
    }
    ~Smoothing() override { World::reset(); }
    float advance(double seconds) { // returns how far the figure has moved
        float before = figure.transform().position().x;
        World::frame(seconds);
        return figure.transform().position().x - before;
    }
};

TEST_F(Smoothing, FigureMovesEvenlyAtAnyFrameRateAndTimeScale) {
    for (float scale : {1.0f, 0.001f}) {
        setTimeScale(scale);
        // One frame passes unmeasured, so the new time scale is in effect before the first
        // comparison.
        World::frame(0.02);
        for (double length : {1.0 / 60, 1.0 / 144, 1.0 / 30})
            for (int i = 0; i < 30; i++)
                EXPECT_NEAR(advance(length), 2 * length * scale, 1e-5f * scale + 2e-6f)
                    << scale << " " << length << " " << i;
    }
    EXPECT_NEAR(figure.transform().position().y, 2, 1e-5f);
    // The figure is at most one step behind its unit.
    EXPECT_LE(std::abs(figure.transform().position().x - unit.transform().position().x), 0.0401f);
}

// Turns a limb in addition to its animation.
class Nod : public Component {
public:
    Ref<Object> limb;
    void onLateFrame() override {
        // Multiplies onto the present rotation, so the limb must get its pose anew before each
        // call, or 10 degrees would pile up.
        limb->transform().setLocalRotation(Quaternion::euler(0, 0, 10) * limb->transform().localRotation());
    }
};

TEST_F(Smoothing, LimbsTurnEvenlyWithWhatStepsAddToThem) {
    Clip clip("Swing", "length=2\n[Arm]\n  turn 0: 0,0,0 2: 0,0,90");
    Controller controller("Swinger", "[Swing] length=2");
    Object& arm = figure.addChild("Arm");
    auto& animator = unit.add<Animator>();
    animator.clips = {clip};
    animator.controller = controller;
    unit.add<Nod>().limb = arm;
    liveInSteps(unit);
    Animator::showPoses(true);
    World::run(5, 0.02);
    float last = arm.transform().localRotation().euler().z;
    // More than the 10 degrees from Nod alone, so the clip has its share.
    EXPECT_GT(last, 10);
    for (double length : {1.0 / 60, 1.0 / 144, 1.0 / 30})
        for (int i = 0; i < 15; i++) {
            World::frame(length);
            const float now = arm.transform().localRotation().euler().z;
            // The clip turns 90 degrees in 2 s, which is 45 degrees per second.
            EXPECT_NEAR(now - last, 45 * length, 0.01) << length << " " << i;
            last = now;
        }
    figure.hide();
    World::run(10, 0.02);
    figure.show();
    World::frame(0.005);
    // The arm appears in its current pose, not in the one in which it was hidden.
    EXPECT_NEAR(arm.transform().localRotation().euler().z - last, 45 * 0.2, 1);
    Animator::showPoses(false);
}

TEST_F(Smoothing, FigureStaysWithoutStepsAndFollowsJumpsAtOnce) {
    World::frame(0.01);
    setStepLength(0);
    EXPECT_NEAR(advance(0.01), 0, 1e-6f);
    unit.transform().setPosition({}); // a move outside a physics step is drawn at once
    EXPECT_LT(std::abs(figure.transform().position().x), 0.0401f);
    setStepLength(0.02f);
    mover.speed = 500; // 10 m in one step: such a jump is drawn at once
    World::frame(0.015);
    EXPECT_FLOAT_EQ(figure.transform().position().x, unit.transform().position().x);
}

} // namespace
