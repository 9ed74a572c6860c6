/*
 * Feeds raw pointer, touch, key and text events and checks what can be read from Input after each
 * World::frame. What is fed waits until the next frame, so the tests alternate between feeding and
 * calling frame(). The queries describe the current frame: a press, a release, a movement or typed
 * text is gone again one frame later. Input and World are used through static calls, so the tests
 * share them, and the fixture resets World after each test.
 */
#include "engine/input/Input.h"

#include <gtest/gtest.h>

#include "engine/core/World.h"

using namespace engine;

namespace {

struct Hands : testing::Test {
    void TearDown() override { World::reset(); }
    static void frame() { World::frame(1.0 / 60); }
    static std::string typed() {
        std::string text;
        for (const Stroke& stroke : Input::strokes()) text += stroke.text;
        return text;
    }
};

TEST_F(Hands, QuickTapTakesTwoFrames) {
    Input::tap({100, 50});
    frame();
    EXPECT_TRUE(Input::pointerWentDown());
    EXPECT_TRUE(Input::pointerIsDown());
    EXPECT_EQ(Input::pointer(), (Vector2{100, 50}));
    ASSERT_EQ(Input::touches().size(), 1u);
    EXPECT_EQ(Input::touches()[0].finger, Touch::Mouse);
    // The press and the release of one tap arrive in separate frames, so code that looks once per
    // frame still sees the pointer down.
    frame();
    EXPECT_FALSE(Input::pointerIsDown());
    EXPECT_TRUE(Input::pointerWentUp());
    frame();
    EXPECT_FALSE(Input::pointerWentUp());
    EXPECT_TRUE(Input::touches().empty());
}

// After a long frame, everything that the player has done meanwhile arrives at once.
TEST_F(Hands, PressesAndReleasesStayAtTheirPlacesAfterALongFrame) {
    const Vector2 first{100, 50}, second{700, 400}, end{900, 410};
    Input::tap(first);
    Input::feedPointer(second);
    Input::feedButton(true);
    Input::feedPointer(end);
    Input::feedButton(false);
    std::vector<std::pair<bool, Vector2>> seen; // whether the pointer went down, and where
    // The pointer goes down and up twice, and each change gets a frame of its own, so six frames
    // leave some to spare. The second press must report (700, 400), although the move to (900,
    // 410) was already waiting.
    for (int i = 0; i < 6; i++) {
        frame();
        if (Input::pointerWentDown() || Input::pointerWentUp())
            seen.emplace_back(Input::pointerWentDown(), Input::pointer());
    }
    EXPECT_EQ(seen,
              (std::vector<std::pair<bool, Vector2>>{{true, first}, {false, first}, {true, second}, {false, end}}));
}

TEST_F(Hands, FirstFingerIsThePointer) {
    Input::feedTouch(0, TouchPhase::Began, {10, 10});
    Input::feedTouch(1, TouchPhase::Began, {90, 10});
    frame();
    EXPECT_EQ(Input::pointerMoved(), Vector2());
    // Both moves fall into one frame and add up: from (10, 10) to (20, 14) is (10, 4).
    Input::feedTouch(0, TouchPhase::Moved, {15, 12});
    Input::feedTouch(0, TouchPhase::Moved, {20, 14});
    frame();
    EXPECT_EQ(Input::pointerMoved(), (Vector2{10, 4}));
    EXPECT_EQ(Input::touches()[0].phase, TouchPhase::Moved);
    EXPECT_EQ(Input::touches()[1].phase, TouchPhase::Resting);
    Input::feedTouch(0, TouchPhase::Cancelled, {20, 14});
    frame();
    EXPECT_FALSE(Input::pointerWentUp()); // a cancelled touch does not count as a release
    // With the first finger gone, the second one, still resting at (90, 10), becomes the pointer.
    frame();
    EXPECT_EQ(Input::pointer(), (Vector2{90, 10}));
}

TEST_F(Hands, LockedMouseKeepsThePointer) {
    Input::feedPointer({50, 50});
    frame();
    Input::lockPointer(true);
    // Relative motions add up to (5, -4), and the sum starts anew each frame.
    Input::feedMotion({3, 0});
    Input::feedMotion({2, -4});
    frame();
    EXPECT_EQ(Input::pointerMoved(), (Vector2{5, -4}));
    EXPECT_EQ(Input::pointer(), (Vector2{50, 50}));
    frame();
    EXPECT_EQ(Input::pointerMoved(), Vector2());
}

TEST_F(Hands, UsedInputReadsAsNotPressed) {
    Input::feedKey(Key::Back, true);
    Input::feedButton(true);
    frame();
    Input::use(Key::Back);
    Input::usePointer();
    for (int i = 0; i < 2; i++) {
        EXPECT_FALSE(Input::wentDown(Key::Back) || Input::isDown(Key::Back) || Input::pointerIsDown() ||
                     Input::pointerWentDown());
        EXPECT_TRUE(Input::strokes().empty());
        frame();
    }
    // The release of a used press is hidden too; a new press after it counts again.
    Input::feedKey(Key::Back, false);
    Input::feedButton(false);
    frame();
    EXPECT_FALSE(Input::wentUp(Key::Back) || Input::pointerWentUp());
    frame();
    Input::feedKey(Key::Back, true);
    Input::feedButton(true);
    frame();
    EXPECT_TRUE(Input::wentDown(Key::Back) && Input::pointerWentDown());
}

TEST_F(Hands, TextNeedsAReceiver) {
    Input::feedText("lost");
    frame();
    EXPECT_EQ(typed(), "");
    // Text fed before this call is dropped, not kept for a receiver that starts later.
    Input::startText({});
    Input::feedComposing("ㅎ", 1);
    frame();
    EXPECT_EQ(Input::composing(), "ㅎ");
    Input::feedText("한");
    Input::feedText("글");
    frame();
    EXPECT_EQ(typed(), "한글");
    EXPECT_EQ(Input::composing(), "");
    frame();
    EXPECT_EQ(typed(), "");
}

} // namespace
