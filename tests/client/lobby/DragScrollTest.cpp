#include <gtest/gtest.h>

#include "client/lobby/DragScrollWorldMap.h"
#include "engine/core/World.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"

using namespace game;

namespace {

struct DragScrollTest : testing::Test {
    Object& eye = World::make("Map camera");
    Camera& camera = eye.add<Camera>();

    DragScrollTest() {
        camera.orthographic = true;
        camera.setAspect(1);
        Input::feedPointer({500, 300});
        World::frame(1.0 / 60);
    }
    ~DragScrollTest() override { World::reset(); }

    float x() const { return eye.transform().position().x; }
    void drag(float pixels) {
        Input::feedPointer({500, 300});
        Input::feedButton(true);
        World::run(2);
        Input::feedPointer({500 + pixels, 300});
        World::frame(1.0 / 60);
    }
    static void release() {
        Input::feedButton(false);
        World::run(100);
    }
};

TEST_F(DragScrollTest, FollowsTheFingerWithinItsLimits) {
    auto& scroll = eye.add<DragScrollWorldMap>();
    scroll.limited_Left = -10, scroll.limited_Right = 10;
    drag(8);
    release();
    EXPECT_EQ(x(), 0) << "that was a tap";
    EXPECT_FALSE(DragScrollWorldMap::IsDragged);

    drag(-60);
    const float first = x();
    EXPECT_GT(first, 0);
    EXPECT_TRUE(DragScrollWorldMap::IsDragged);
    release();
    EXPECT_GT(x(), first) << "it glides on";

    for (int i = 0; i < 40; i++) drag(-400), release();
    EXPECT_NEAR(x(), 9, 0.01) << "the view ends at the limit";
}

TEST_F(DragScrollTest, ZoomsByTwoFingers) {
    eye.add<DragScroll>();
    camera.orthographicSize = 1.5f;
    auto pinch = [](float apart) {
        for (int finger : {0, 1}) Input::feedTouch(finger, TouchPhase::Moved, {500 + (finger ? apart : -apart), 300});
        World::frame(1.0 / 60);
    };
    for (int finger : {0, 1}) Input::feedTouch(finger, TouchPhase::Began, {500 + (finger ? 20.0f : -20.0f), 300});
    World::frame(1.0 / 60);
    for (int i = 1; i < 20; i++) pinch(20 + 10.0f * static_cast<float>(i));
    EXPECT_LT(camera.orthographicSize, 1.5f);
    for (int i = 1; i < 60; i++) pinch(210 + 10.0f * static_cast<float>(i));
    EXPECT_EQ(camera.orthographicSize, 1);
}

} // namespace
