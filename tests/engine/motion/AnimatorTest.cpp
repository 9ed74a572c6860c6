/*
 * Runs an Animator on a controller written as text and checks its states, events, parameters, root
 * motion and mixed motions. The fixture builds an object with an Animator and a Listener;
 * World::frame advances the animator, which calls the Listener's operations by name, and the tests
 * compare the words that these leave in Listener::heard. The animator's time() is measured in
 * lengths of the state, not in seconds. The last test needs no world and checks the messages for
 * faulty controller texts.
 */
#include "engine/motion/Animator.h"

#include <gtest/gtest.h>

#include "engine/base/Log.h"
#include "engine/core/Time.h"
#include "engine/core/World.h"

using namespace engine;

namespace {

// Run moves 1 along z per round of 0.5 s, so 2 per second. Attack spreads its movement of 2 over
// the time from 0.2 to 0.4 s. The numbers expected by the tests below are worked out from these
// lengths, event times and movements, so they must change together.
constexpr const char* hero = R"(
flags Move FlyDamage
triggers Attack Hit
numbers AttackParam

[Idle] length=2 loop
  to Run when Move
  to Attack when Attack
[Run] length=0.5 loop move=0,0,1
  0.1 OnFoot left
  0.35 OnFoot right
  to Idle when !Move
[Attack] length=1 next=Idle blend=AttackParam
  0 OnBegin
  0.25 OnAttack 1
  0.5 OnAttack 2
  0.75 OnAttack 3
  1 OnAttackEnd
  move 0.2-0.4 0,0,2
  motion Attack01 value=0
  motion Attack02 value=1 length=2
    1.6 OnSpin
[Hit] length=0.4 next=Idle
[Up] length=0.5
  to Bounce when end !FlyDamage
[Bounce] length=0.5 final
[any]
  to Hit when Hit
)";

class Listener : public Component {
public:
    // Static, so that it can still be read after an event has destroyed the object with its
    // Listener.
    static inline std::string heard;
    std::function<void(int)> onBlow;

    void OnFoot(std::string side) { heard += side + " "; }
    void OnBegin() { heard += "begin "; }
    void OnAttack(int blow) {
        heard += std::to_string(blow) + " ";
        if (onBlow) onBlow(blow);
    }
    void OnAttackEnd() { heard += "end "; }
    void OnSpin() { heard += "spin "; }
};
REGISTER(Listener, Component) { OPERATIONS(OnFoot, OnBegin, OnAttack, OnAttackEnd, OnSpin); }

class Walker : public Component {
public:
    Vector3 way;
    void onRootMotion(Vector3 moved) override { way += moved; }
};

class Animators : public testing::Test {
protected:
    Controller controller{"Hero", hero};
    Object& object = World::make("Hero");
    Animator& animator = object.add<Animator>();
    Listener& listener = object.add<Listener>();
    Animators() {
        animator.controller = controller;
        // After this frame of no length the animator is in Idle, where the tests start.
        World::frame(0);
    }
    ~Animators() override { World::reset(); }
    static std::string heardIn(double seconds) {
        Listener::heard.clear();
        World::frame(seconds);
        return Listener::heard;
    }
};

TEST_F(Animators, EventsAreCalledOnceAndInOrder) {
    animator.play("Attack");
    EXPECT_EQ(heardIn(0.3), "begin 1 ");
    EXPECT_EQ(heardIn(0.2), "2 "); // the frame ends exactly at the event
    EXPECT_EQ(heardIn(0.1), "");
    animator.play("Attack");
    EXPECT_EQ(heardIn(0.8), "begin 1 2 3 ");
    // 0.8 + 0.7 s is 0.5 s past the end of Attack; in Idle, which is 2 s long, that gives a time
    // of 0.25.
    EXPECT_EQ(heardIn(0.7), "end ");
    EXPECT_TRUE(animator.isIn("Idle"));
    EXPECT_NEAR(animator.time(), 0.25f, 1e-4f); // the rest of the frame counts for the next state
    animator.set("Move", true);
    animator.play("Run");
    // 1.2 s are 2.4 rounds of Run, so the event at 0.1 s is raised three times and the one at 0.35
    // s twice.
    EXPECT_EQ(heardIn(1.2), "left right left right left ");
    EXPECT_NEAR(animator.time(), 2.4f, 1e-4f);
}

TEST_F(Animators, EventsStopWhenTheStateIsLeft) {
    // Each case acts from within an event during one frame of 0.9 s, which would otherwise reach
    // the later blows too. The cross-fade at 0.25 s leaves 0.65 s: Hit takes 0.4 s of it and
    // passes on to Idle. The case that destroys the object must stay last, since each pass of the
    // loop uses the animator and the listener.
    struct {
        std::function<void(int)> act;
        const char *heard, *state;
    } cases[] = {
        {[&](int) { animator.crossFade("Hit", 0.3f); }, "begin 1 ", "Idle"},
        {[&](int blow) {
             if (blow == 2) animator.speed = 0;
         },
         "begin 1 2 ", "Attack"},
        {[&](int blow) {
             if (blow == 2) animator.setEnabled(false);
         },
         "begin 1 2 ", "Attack"},
        {[&](int blow) {
             if (blow == 2) object.destroy();
         },
         "begin 1 2 ", nullptr},
    };
    for (auto& test : cases) {
        listener.onBlow = test.act;
        animator.speed = 1;
        animator.setEnabled(true);
        animator.play("Attack");
        EXPECT_EQ(heardIn(0.9), test.heard);
        if (test.state) EXPECT_EQ(animator.state().text(), test.state);
    }
}

TEST_F(Animators, ParametersChangeTheState) {
    EXPECT_TRUE(animator.isIn("Idle"));
    animator.trigger("Attack");
    EXPECT_TRUE(animator.flag("Attack") && animator.isIn("Idle")); // the trigger waits for the next frame
    World::frame(0.1);
    EXPECT_TRUE(!animator.flag("Attack") && animator.isIn("Attack"));
    animator.trigger("Attack");
    World::frame(0.1);
    EXPECT_TRUE(animator.flag("Attack")); // the state "Attack" has no transition for this trigger
    animator.reset("Attack");
    animator.set("Move", true);
    World::run(10, 0.1);
    EXPECT_TRUE(animator.isIn("Run")); // after the attack, by way of Idle
    // The transition under [any] also leads from Hit to Hit. Without that restart, the time after
    // 0.2 s would be 0.5.
    animator.trigger("Hit");
    World::frame(0.1);
    animator.trigger("Hit");
    World::frame(0.1);
    EXPECT_TRUE(animator.isIn("Hit"));
    EXPECT_NEAR(animator.time(), 0.25f, 1e-4f); // the second trigger has entered Hit again

    animator.set("FlyDamage", true);
    animator.play("Up");
    World::run(20, 0.1);
    EXPECT_NEAR(animator.time(), 4, 1e-3f); // while FlyDamage is set, the state "Up" lasts longer than its clip
    // Leaving Up needs both the end of its clip and a cleared FlyDamage. Bounce is final, so not
    // even the transition under [any] leaves it; in a freshly entered Hit the time would be 0.25,
    // not above 3.
    animator.set("FlyDamage", false);
    World::run(20, 0.1);
    animator.trigger("Hit");
    World::frame(0.1);
    EXPECT_TRUE(animator.isIn("Bounce"));
    EXPECT_GT(animator.time(), 3);
}

TEST_F(Animators, RootMotionIsHandedOverOrMovesTheObject) {
    object.transform().setLocalRotation(Quaternion::euler(0, 90, 0));
    animator.set("Move", true);
    // The yaw of 90 degrees turns movement along z into movement along x, and one second of Run
    // covers 2. What moved() returns is the share of the last frame alone, 2 / 30.
    World::run(30, 1.0 / 30);
    EXPECT_NEAR(object.transform().position().x, 2, 1e-4f);
    EXPECT_NEAR(animator.moved().x, 2.0f / 30, 1e-5f);
    animator.speed = 0;
    World::frame(0.1);
    EXPECT_EQ(animator.moved(), Vector3());
    animator.speed = 500; // half speed, since the time scale below is 0.001
    setTimeScale(0.001f);
    // 0.1 s at half speed is 0.05 s of Run, which moves 0.1.
    World::run(2, 0.1);
    EXPECT_NEAR(animator.moved().x, 0.1f, 1e-4f);

    setTimeScale(1);
    animator.speed = 1;
    // A component that overrides onRootMotion receives the movement, and the object itself stays
    // where it is.
    Walker& walker = object.add<Walker>();
    float before = object.transform().position().x;
    animator.play("Attack");
    World::frame(0.1);
    World::frame(0.2);
    EXPECT_NEAR(walker.way.x, 1, 1e-4f); // half of the movement
    World::frame(0.6);
    EXPECT_NEAR(walker.way.x, 2, 1e-4f);
    EXPECT_EQ(object.transform().position().x, before);
}

TEST_F(Animators, ParameterMixesMotions) {
    animator.set("AttackParam", 0.25f);
    animator.play("Attack");
    // The lengths are mixed by weight: 0.75 * 1 s + 0.25 * 2 s.
    EXPECT_FLOAT_EQ(animator.length(), 1.25f);
    auto playing = animator.playing();
    ASSERT_EQ(playing.size(), 2u);
    EXPECT_TRUE(playing[0].clip == Name("Attack01") && playing[0].weight == 0.75f && playing[1].length == 2);
    // This is 0.9 of the state, past OnSpin at 1.6 of 2 s, which is 0.8; it stays silent because
    // Attack02 weighs less.
    EXPECT_EQ(heardIn(0.9 * 1.25), "begin 1 2 3 "); // only the motion with more weight raises its events
    animator.set("AttackParam", 1);
    animator.play("Attack");
    // Now the state lasts 2 s, so blow 3 comes at 1.5 s and the spin at 1.6 s, while OnAttackEnd
    // at 2 s is not reached.
    EXPECT_EQ(heardIn(1.9), "begin 1 2 3 spin ");
}

TEST_F(Animators, MissingStatesAndControllersAreHarmless) {
    LogCapture log;
    log::setConsole(false);
    EXPECT_FALSE(animator.hasState("Fly"));
    animator.play("Fly");
    EXPECT_TRUE(animator.isIn("Idle") && log.contains("Fly"));
    // Without a controller an animator still keeps its parameters, but it has no state.
    Animator& bare = World::make("Bare").add<Animator>();
    bare.play("Run");
    bare.trigger("Hit");
    World::frame(0.1);
    EXPECT_TRUE(bare.flag("Hit") && bare.state().empty() && !bare.hasState("Run"));
    listener.onBlow = [&](int) { animator.play("Attack"); }; // must not restart the attack endlessly in a long frame
    animator.play("Attack");
    // No expectation follows: the test passes if this frame returns.
    World::frame(100);
    log::setConsole(true);
}

TEST(Controllers, ErrorsNameTheLine) {
    // A state may be named before its section, as "next=Run" shows, and a link to an unknown state
    // or parameter is reported with the name of the state. The other faults give the line, counted
    // from 1 and including empty lines.
    struct {
        const char *text, *fault;
    } cases[] = {
        {"[Idle]\n  to Run when Move", "C: [Idle] leads to \"Run\""},
        {"[Idle] next=Run\n[Run]\n  to Idle when Tired", "C: [Run] asks for \"Tired\""},
        {"[Idle] length=0", "C:1: "},
        {"[Idle] length=1\n\n  1.5 OnLate", "C:3: the event is after the end of the motion at 1"},
        {"[Idle]\n  0.5", "C:2: an event needs the name of an operation"},
        {"[Idle]\n  to Idle", "C:2: a transition needs a condition"},
        {"[Idle] wings=2", "C:1: unknown word \"wings=2\""},
        {"states Idle", "C:1: "},
    };
    for (auto& test : cases) {
        // Stays empty if the constructor does not throw, so that the comparison below fails.
        std::string fault;
        try {
            Controller("C", test.text);
        } catch (const FormatError& error) {
            fault = error.what();
        }
        EXPECT_TRUE(fault.starts_with(test.fault)) << test.text << "\n" << fault;
    }
}

} // namespace
