/*
 * Checks curves and gradients, then clips played by a ClipPlayer or an Animator. A clip's text
 * names objects and gives keys for their position, rotation and scale, plus events that call
 * registered operations of the components. The tests advance World by chosen lengths of time and
 * compare the poses and the words that the operations have noted. The Animator computes poses
 * while Animator::showPoses is on, whereas the ClipPlayer moves objects without it.
 */
#include "engine/motion/Clip.h"

#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/core/World.h"
#include "engine/draw/Texture.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Curve.h"

using namespace engine;

namespace {

TEST(Curves, HoldRepeatAndReflect) {
    Curve straight;
    EXPECT_FLOAT_EQ(straight.at(0.25f), 0.25f);
    EXPECT_FLOAT_EQ(straight.at(-3), 0);
    EXPECT_FLOAT_EQ(straight.at(1), 1);
    Curve saw;
    // The keys span 2 units. Repeating takes 3.5 back to 1.5, which gives 2.5. Reflecting turns
    // 0.5 into 1.5 as well; -1.5 lies 2.5 before the first key, so it runs up the whole span and
    // 0.5 back down, to 2.5, which gives 7.5.
    saw.keys = {{1, 0}, {3, 10}};
    saw.before = CurveEnd::Reflect;
    saw.after = CurveEnd::Repeat;
    EXPECT_FLOAT_EQ(saw.at(3.5f), 2.5f);
    EXPECT_FLOAT_EQ(saw.at(0.5f), 2.5f);
    EXPECT_FLOAT_EQ(saw.at(-1.5f), 7.5f);
    Curve none;
    none.keys.clear();
    EXPECT_EQ(none.at(0.5f), 0);

    Curve hill;
    // A smooth curve must not swing beyond its keys, and it stays flat between two keys of the
    // same value. The third number of the last key sets the slope there.
    hill.keys = {{0, 0}, {1, 1}, {2, 1}, {4, 0, 0.0f}};
    hill.smooth = true;
    for (float t = 0; t <= 4; t += 0.05f) EXPECT_TRUE(hill.at(t) >= 0 && hill.at(t) <= 1) << t;
    EXPECT_FLOAT_EQ(hill.at(1.5f), 1);
    EXPECT_NEAR(hill.at(3.99f), 0, 1e-3f); // the slope at the end is 0

    Gradient sunset;
    sunset.keys = {{0.2f, {1, 0, 0, 1}}, {0.6f, {0, 0, 1, 0}}};
    EXPECT_EQ(sunset.at(0), (Color{1, 0, 0, 1}));
    // 0.3 is a quarter of the way from 0.2 to 0.6, so alpha has dropped from 1 to 0.75.
    EXPECT_NEAR(sunset.at(0.3f).a, 0.75f, 1e-6f);
    EXPECT_EQ(sunset.at(2), (Color{0, 0, 1, 0}));
}

class Door : public Component {
public:
    float alpha = 1;
    std::string heard;
    void setAlpha(float a) { alpha = a; }
    void OnClosed(std::string how) { heard += how + " "; }
    void OnHalf() { heard += "half "; }
};
REGISTER(Door, Component) { OPERATIONS(setAlpha, OnClosed, OnHalf); }

// Has one operation for each type of argument.
class Receiver : public Component {
public:
    std::string heard;
    void OnNumber(int number) { heard += std::to_string(number) + " "; }
    void OnShare(float share) { heard += std::to_string(static_cast<int>(share * 100)) + "% "; }
    void OnFlag(bool on) { heard += on ? "yes " : "no "; }
    void OnPicture(Texture* texture) { heard += texture ? texture->name() + " " : "none "; }
    void OnWord(std::string word) { heard += "'" + word + "' "; }
};
REGISTER(Receiver, Component) { OPERATIONS(OnNumber, OnShare, OnFlag, OnPicture, OnWord); }

TEST(Events, PassTheArgumentThatFits) {
    LogCapture log;
    log::setConsole(false);
    // Each operation takes the argument that suits its parameter: OnNumber takes 3 and leaves
    // "dot", and OnShare accepts the whole number 2 as 200%. A missing argument becomes an empty
    // word or 0, an unknown texture becomes null and is logged, and OnNobody, which no component
    // has, leaves nothing in the text.
    Clip clip("All",
              "length=1\n0.1 OnNumber 3 dot\n0.2 OnShare 0.5\n0.25 OnShare 2\n0.3 OnFlag 1\n0.4 OnPicture texture=dot\n"
              "0.5 OnPicture texture=nowhere\n0.6 OnWord \"a, b\" 4\n0.7 OnWord\n0.8 OnNumber\n0.9 OnNobody 1\n");
    Object& object = World::make("Object");
    Receiver& receiver = object.add<Receiver>();
    ClipPlayer& player = object.add<ClipPlayer>();
    player.clips = {clip};
    player.play();
    // One frame covers the whole clip, so the order of the words also shows that events are raised
    // by their time.
    World::frame(1);
    log::setConsole(true);
    EXPECT_EQ(receiver.heard, "3 50% 200% yes dot none 'a, b' '' 0 ");
    EXPECT_TRUE(log.contains("nowhere"));
    World::reset();
}

struct Players : testing::Test {
    Clip close{"Close",
               "length=1\n[Wings/Left]\n  at 0: -4,0,0 1: 0,0\n  turn 0: 0,0,0 1: 0,0,90\n[.]\n  alpha 0: 0 0.5: "
               "1\n0.5 OnHalf\n1 OnClosed softly\n"};
    // The name "Left" alone reaches the child that lies deeper, under Wings.
    Clip sway{"Sway", "length=0.5 loop\n[Left]\n  scale smooth 0: 1 0.25: 2 0.5: 1\n0.25 OnHalf"};
    Object& object = World::make("Door");
    Object& left = object.addChild("Wings").addChild("Left");
    Door& door = object.add<Door>();
    ClipPlayer& player = object.add<ClipPlayer>();
    Players() { player.clips = {close, sway}; }
    ~Players() override { World::reset(); }
};

TEST_F(Players, PlayClipsInOrder) {
    World::frame(0.1);
    EXPECT_FALSE(player.isPlaying()); // the player got its clips after it was enabled, so it has not started by itself
    auto closing = player.play();
    auto swaying = player.queue("Sway");
    World::frame(0.25);
    EXPECT_EQ(left.transform().localPosition(), (Vector3{-3, 0, 0}));
    EXPECT_NEAR(left.transform().localRotation().euler().z, 22.5f, 0.01f);
    EXPECT_FLOAT_EQ(door.alpha, 0.5f);
    EXPECT_TRUE(player.isPlaying("Close") && !player.isPlaying("Sway"));
    closing->speed = 0;
    World::frame(0.5);
    EXPECT_FLOAT_EQ(closing->time, 0.25f);
    // At double speed the remaining 0.75 s of the clip take 0.375 s of the frame.
    closing->speed = 2;
    World::frame(0.5); // 0.125 s of the frame are left for the next clip
    EXPECT_TRUE(closing->finished && !swaying->finished);
    EXPECT_NEAR(swaying->time, 0.125f, 1e-5f);
    EXPECT_EQ(door.heard, "half softly ");
    EXPECT_EQ(left.transform().localPosition(), Vector3());
    // Sway goes from 0.125 s to 1.125 s, which passes its event at 0.25 s in two rounds.
    World::frame(1);
    EXPECT_EQ(door.heard, "half softly half half ");
    swaying->loops = false;
    World::frame(1);
    EXPECT_TRUE(swaying->finished && !player.isPlaying());

    auto again = player.play();
    again->time = 0.75f; // skips the event at 0.5 s
    World::frame(0.1);
    // The third "half" after "softly" comes from the last round of Sway; the jump to 0.75 s has
    // added none.
    EXPECT_EQ(door.heard, "half softly half half half ");
    object.hide();
    object.show();
    EXPECT_FLOAT_EQ(player.run()->time, 0); // the player restarts when its object is shown
}

TEST_F(Players, AnimatorFadesBetweenPoses) {
    // Otherwise the player and the animator would both set the pose of the same child.
    player.setEnabled(false);
    Controller controller("Door", "triggers Go\n[Close] length=2\n[Sway] length=1 loop\n");
    Animator& animator = object.add<Animator>();
    animator.clips = {close, sway};
    animator.controller = controller;
    World::frame(0.5);
    EXPECT_EQ(left.transform().localPosition(), Vector3()); // without graphics no pose is computed
    Animator::showPoses(true);
    // Time has also passed while poses were off: with these 0.5 s the state is at 1 of 2 s, so the
    // clip is at its middle, x = -2.
    World::run(4, 0.125); // the state lasts 2 seconds, so the clip of 1 second plays at half speed
    EXPECT_EQ(left.transform().localPosition(), (Vector3{-2, 0, 0}));
    // The fade starts from the pose at this moment, x = -2. If Close went on playing beneath it, x
    // would be -0.5 after half a second instead of -1. Sway has no position keys, so x goes to the
    // rest pose. Its scale is 2 by then, and half of the fade gives 1.5.
    animator.crossFade("Sway", 1);
    World::frame(0.5);
    EXPECT_EQ(left.transform().localPosition(), (Vector3{-1, 0, 0})); // halfway to the rest pose
    EXPECT_NEAR(left.transform().localScale().x, 1.5f, 1e-5f);
    World::frame(0.5);
    EXPECT_EQ(left.transform().localPosition(), Vector3());
    // A plain play() fades briefly as well. After 0.05 s Close stands at x = -3.9, and the fade
    // from 0 is half done, hence -1.95.
    animator.play("Close");
    left.transform().setLocalPosition({0, 5, 0}); // the fade must ignore this change by other code
    World::frame(0.05);
    EXPECT_NEAR(distance(left.transform().localPosition(), {-1.95f, 0, 0}), 0, 1e-4f); // halfway to the clip's pose
    object.hide();
    animator.play("Sway");
    object.show();
    World::frame(0.05);
    EXPECT_EQ(left.transform().localPosition(), Vector3()); // a hidden object changes its pose without a fade
    // The switch belongs to the class and not to this animator, so it is turned off again for
    // other tests.
    Animator::showPoses(false);
}

} // namespace
