/*
 * Checks how the World turns the real seconds given to frame() and run() into game time, physics
 * steps, delayed calls and resumed tasks. The fixture holds one component that counts its steps
 * and frames. Other components write down what happens, either into a text that is compared
 * between frame rates or as notes that taken() hands over. A new time scale applies from the next
 * frame on, so the tests set it before the frames that it should affect.
 */
#include "WorldFixture.h"
#include "engine/core/Steps.h"

namespace engine {
namespace {

class Counter : public Component {
public:
    int steps = 0, frames = 0;
    std::function<void()> inStep;
    void onPhysicsStep() override {
        steps++;
        if (inStep) inStep();
    }
    void onFrame() override { frames++; }
};

class Clock : public WorldTest {
protected:
    Counter& counter = World::make("Counter").add<Counter>();
};

TEST_F(Clock, StepsFollowScaleAndLength) {
    // The expected steps are seconds * scale / length: 1 * 1.5 / 0.02 = 75, and 1 * 0.2 / 0.004 =
    // 50. A scale or length of 0 gives no steps. The check allows a difference of 1, because a
    // started step is carried over from the case before and the sums are rounded.
    struct {
        float scale, length;
        double seconds;
        int steps;
    } cases[] = {
        {1, 0.02f, 1, 50},
        {1.5f, 0.02f, 1, 75},
        {0.2f, 0.004f, 1, 50},
        {0.001f, 0.00002f, 1, 50},
        {0, 0, 1, 0},
        {0, 0.02f, 1, 0},
        {1, 0, 1, 0},
        // At scale 1 a second has at most 50 steps, however short they are.
        {1, 0.00002f, 1, 50},
    };
    for (auto& c : cases) {
        setTimeScale(c.scale);
        setStepLength(c.length);
        counter.steps = counter.frames = 0;
        World::run(60, c.seconds / 60);
        EXPECT_NEAR(counter.steps, c.steps, 1) << c.scale << " " << c.length;
        EXPECT_EQ(counter.frames, 60);
    }
}

TEST_F(Clock, StepShareGrowsBetweenSteps) {
    std::string shares;
    auto run = [&](double seconds) {
        World::frame(seconds);
        shares += format("{0:F2} ", stepShare());
    };
    // The time left over after whole steps is 0.015, then 0.030 - 0.020 = 0.010, then 0.025 -
    // 0.020 = 0.005, which are 0.75, 0.50 and 0.25 of a step.
    for (int i = 0; i < 3; i++) run(0.015); // a physics step takes 0.02 s
    setTimeScale(0.1f);
    World::frame(0); // the new scale applies from the next frame on
    // Adds 0.02 * 0.1 = 0.002 s to the 0.005 s left, and 0.007 / 0.02 = 0.35.
    run(0.02);
    // With a length of 0 there are no steps to share in, so the last share must stay as it is
    // instead of coming from a division by zero.
    setStepLength(0);
    run(0.02);
    EXPECT_EQ(shares, "0.75 0.50 0.25 0.35 0.35 ");
}

TEST_F(Clock, NewTimeScaleStartsInNextFrame) {
    World::frame(0.1);
    EXPECT_FLOAT_EQ(frameTime(), 0.1f);
    setTimeScale(0.5f);
    EXPECT_FLOAT_EQ(frameTime(), 0.1f);
    // This frame is the first at half speed: game time becomes 0.1 + 0.05 = 0.15 s, while real
    // time goes on to 0.2 s.
    World::frame(0.1);
    EXPECT_FLOAT_EQ(frameTime(), 0.05f);
    EXPECT_FLOAT_EQ(gameTime(), 0.15f);
    EXPECT_FLOAT_EQ(realTime(), 0.2f);
}

TEST_F(Clock, PauseInAStepDropsTheOtherSteps) {
    counter.inStep = [] {
        setTimeScale(0);
        setStepLength(0);
    };
    World::frame(1); // 50 steps are due
    EXPECT_EQ(counter.steps, 1);
    counter.inStep = nullptr;
    setTimeScale(1);
    setStepLength(0.02f);
    World::frame(0.02);
    // The count still includes the step before the pause. One more is due for 0.02 s; if the 49
    // dropped steps were made up for, it would be far higher.
    EXPECT_LE(counter.steps, 2);
}

TEST_F(Clock, PauseBeforeTheStepsSkipsThem) {
    class Pause : public Component {
    public:
        void onStarted() override { setTimeScale(0); }
    };
    World::make("Pause").add<Pause>();
    // The started hook pauses before the steps of the same frame, so the 0.1 / 0.02 = 5 steps due
    // must not run.
    World::frame(0.1);
    EXPECT_EQ(counter.steps, 0);
    setTimeScale(1);
    World::frame(0.02);
    EXPECT_EQ(counter.steps, 1); // steps that a pause has skipped are not run later
}

// Writes down the game time of its frames, animations, delayed calls and waits.
class Diary : public Component {
public:
    static inline std::string text;
    void write(const char* what) { text += format("{0}{1:F2} ", what, gameTime()); }
    // The hooks, waits and calls of this object then follow the physics steps, which is why the
    // text can be the same at any frame rate.
    void onCreated() override { liveInSteps(object()); }
    void onFrame() override {
        if (++frames % 5 == 0) write("f");
        if (frames == 7) callLater("Call", 0.05f);
        // The child is a Diary too and adds its own child in its ninth frame, so objects that are
        // created at different times are also compared.
        if (frames == 9) object().addChild("Child").add<Diary>();
    }
    void onAnimate() override {
        if (frames % 8 == 0) write("a");
    }
    void onStarted() override { start(Wait()); }
    void Call() { write("c"); }
    Task<> Wait() {
        // The note is written in the loop's last part, that is, after both waits have ended.
        for (;; write("t")) {
            co_await seconds(0.07);
            co_await nextFrame();
        }
    }
    int frames = 0;
};
REGISTER(Diary, Component) { OPERATIONS(Call); }

static std::string diary(int framesPerSecond) {
    World::reset();
    Diary::text.clear();
    World::make("Diary").add<Diary>();
    World::run(framesPerSecond, 1.0 / framesPerSecond);
    // The ten paused frames belong to the text as well, though they add no game time.
    setTimeScale(0);
    World::run(10);
    return Diary::text;
}
TEST(Steps, AreTheLifeOfSomeObjectsAtAnyFrameRate) {
    const std::string smooth = diary(100);
    // Makes sure that the comparisons below are not between empty or nearly empty texts.
    EXPECT_GT(smooth.size(), 200u);
    // At 100, 50 and 20 frames per second a frame covers half a step, one step and two and a half
    // steps.
    EXPECT_EQ(diary(50), smooth);
    EXPECT_EQ(diary(20), smooth);
    World::reset();
}

// Notes the order in which a frame runs hooks, tasks and delayed calls.
class Order : public Component {
public:
    void onPhysicsStep() override { note("step"); }
    void onFrame() override { note("frame"); }
    void onAnimate() override { note("animate"); }
    void onLateFrame() override { note("late"); }
    void Call() { note("call"); }
    void CallOff() {
        note("call off");
        cancelCalls("Call");
        callLater("CallOff", 0); // runs in the next frame, not in this one
    }
    Task<> Steps() {
        for (;;) {
            co_await physicsStep();
            note("step task");
        }
    }
    Task<> Frames() {
        for (;;) {
            co_await nextFrame();
            note("frame task");
        }
    }
    Task<> Ends() {
        for (;;) {
            co_await endOfFrame();
            note("end task");
        }
    }
};
REGISTER(Order, Component) { OPERATIONS(Call, CallOff); }

TEST_F(Clock, FrameRunsInOrder) {
    Order& order = World::make("Order").add<Order>();
    order.start(order.Steps());
    order.start(order.Frames());
    order.start(order.Ends());
    // Lets the component start and its tasks reach their first wait. taken() then discards these
    // notes, so the next frame is seen alone.
    World::frame(0);
    taken();
    order.callLater("Call", 0);
    // Exactly one step long, so the step hook and the step task are each noted once.
    World::frame(0.02);
    EXPECT_EQ(taken(), (Seen{"step", "step task", "frame", "frame task", "call", "animate", "late", "end task"}));
}

TEST_F(Clock, DelayedCallsUseGameTimeAndEndWithTheObject) {
    Object& object = World::make("Order");
    Order& order = object.add<Order>();
    order.callLater("Call", 0.5f);
    order.callLater("Call", 1);
    setTimeScale(0);
    // Six real seconds pass, but no game time, so even the call that is due after 0.5 s keeps
    // waiting.
    World::run(60, 0.1);
    EXPECT_TRUE(order.isCallPending("Call"));
    setTimeScale(1);
    object.hide(); // delayed calls go on while their object is hidden
    taken();
    // 0.6 s of game time pass: the call at 0.5 s runs, and the one at 1 s is still pending.
    World::run(6, 0.1);
    EXPECT_EQ(taken(), (Seen{"call"}));
    order.cancelCalls("Call");
    EXPECT_FALSE(order.isCallPending("Call"));
    order.callLater("CallOff", 0.1f);
    order.callLater("Call", 0.1f);
    // Both calls are due in this frame. CallOff was added first, so it runs first and must still
    // be able to cancel the other.
    World::run(1, 0.1);
    EXPECT_EQ(taken(), (Seen{"call off"}));
    // Without a name any pending call counts, here the one that CallOff has made for itself.
    EXPECT_TRUE(order.isCallPending());
    order.cancelCalls();
    EXPECT_FALSE(order.isCallPending());
    order.callLater("Call", 0.1f);
    object.destroy();
    World::run(6, 0.1);
    EXPECT_EQ(taken(), Seen{});
}

} // namespace
} // namespace engine
