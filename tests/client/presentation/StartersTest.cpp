/*
 * Checks components that show, copy, emit or trigger parts of an effect over time. Most tests
 * write the effect as template text, let make() turn it into a living copy, advance the world to
 * chosen moments, and compare the children with what should be there. Hiding and showing an effect
 * starts it anew, which several tests rely on.
 */
#include <gtest/gtest.h>

#include "client/presentation/ObjectStarter.h"
#include "client/presentation/parts/ObjectEmitter.h"
#include "engine/core/Template.h"
#include "engine/core/World.h"

using namespace game;

namespace {

struct Starters : testing::Test {
    ~Starters() override { World::reset(); }
    static void run(float seconds) { World::run(std::round(seconds * 100), 0.01); }
    // Reads the text as a template, clones it and destroys the template, so that only the copy is
    // left to act.
    static Object& make(const std::string& text) {
        Object& source = *readObjects(text, "Effect")[0];
        Object& effect = clone(source);
        source.destroyNow();
        return effect;
    }
    // The names follow the order of the children, not the order in which they appeared. Once the
    // effect itself is hidden, its children are no longer active, so the text is empty.
    static std::string shown(Object& effect) { // names of the children that are shown
        std::string names;
        for (Object& child : effect.children())
            if (child.isActive()) names += child.name();
        return names;
    }
};

TEST_F(Starters, ShowPartsByATimetable) {
    struct Row {
        const char* component;
        std::vector<std::pair<float, const char*>> samples;
    };
    // In the first row, B's duration of 3 counts from the start of the effect, not from B's own: B
    // is there from 1 to 3 and gone at 3.5. A duration of 0, or none, means until the end, and
    // endTime=0 means no end. In the second row, C is not among the subs, so it is always shown.
    // In the third, A leaves after the default duration, while B and C stay because theirs is 0.
    for (auto& row : std::initializer_list<Row>{
             {"ObjectStarter subs=[A B C] startTimes=[0 1 2] durationTimes=[0 3] endTime=5",
              {{0.1f, "A"}, {1.5f, "AB"}, {2.5f, "ABC"}, {3.5f, "AC"}, {5.5f, ""}}},
             {"ObjectStarter subs=[A B] startTimes=[0 1] endTime=0", {{0.5f, "AC"}, {20, "ABC"}}},
             {"ObjectStarterAsGroup group=[{targets=[A]} {targets=[B C] startDelay=0.5 duration=0}]",
              {{0.1f, "A"}, {0.8f, "ABC"}, {1.5f, "BC"}}},
             {"RelaySwitch durationTime=1 targetObjects=[A]", {{0.5f, "ABC"}, {1.5f, ""}}},
             {"DelayDisable Delay=0.5", {{0.4f, "ABC"}, {0.6f, ""}}},
         }) {
        Object& effect = make(std::string("[Effect] : ") + row.component + "\n  [A]\n  [B]\n  [C]\n");
        for (int round = 0; round < 2; round++) { // the effect begins anew each time it is shown
            float now = 0;
            for (auto [time, expected] : row.samples) {
                // Sample times count from the start of the round, so only the difference to the
                // last one is run.
                run(time - now);
                now = time;
                EXPECT_EQ(shown(effect), expected) << row.component << " at " << time;
            }
            effect.hide();
            effect.show();
        }
        effect.destroyNow();
    }
}

TEST_F(Starters, ReportTheirEndOnce) {
    Object& effect = make("[Effect] : ObjectStarter endTime=1\n");
    int ends = 0;
    effect.component<ObjectStarter>()->onCompleted.add([&] { ends++; });
    // Runs well past the end at 1 second, so that a repeated report would be counted.
    run(3);
    EXPECT_EQ(ends, 1);
    effect.hide();
    effect.show();
    run(3);
    EXPECT_EQ(ends, 2);
}

TEST_F(Starters, WaitForAnAnswerAndSkipToALaterMoment) {
    const std::string text =
        "[Effect] : ObjectStarter subs=[A B C] startTimes=[0 1 2] durationTimes=[3 0 0] endTime=0 hold=true\n"
        "  [A]\n  [B] : TweenPosition to=10,0,0 duration=4\n  [C]\n";
    Object& effect = make(text);
    auto& show = *effect.component<ObjectStarter>();
    auto place = [&] { return effect.find("B")->transform().localPosition().x; };
    // While `hold` is set, the timetable stands still: after 5 seconds, B has not come and A has
    // not left, though its time is 3.
    run(5);
    EXPECT_EQ(shown(effect), "A");
    show.hold = false;
    run(1.5f);
    EXPECT_EQ(shown(effect), "AB");
    // B came at 1 second and has moved for 0.5 of its 4 seconds: 10 * 0.5 / 4 = 1.25.
    EXPECT_NEAR(place(), 1.25f, 0.1f);
    show.skipTo(1); // this time has passed already
    EXPECT_NEAR(place(), 1.25f, 0.1f);
    // The skip also moves the animations of the parts. A ended at 3, C came at 2, and B has moved
    // for 2.5 seconds: 10 * 2.5 / 4 = 6.25.
    show.skipTo(3.5f);
    EXPECT_EQ(shown(effect), "BC");
    EXPECT_NEAR(place(), 6.25f, 0.1f);
    Object& another = make(text);
    // This copy still has hold=true, and skipTo() passes over it.
    another.component<ObjectStarter>()->skipTo(3); // B is shown after 1 s, so it has moved for 2 s
    EXPECT_NEAR(another.find("B")->transform().localPosition().x, 5, 0.1f);
}

TEST_F(Starters, EmitCopiesWhileThereIsRoom) {
    Object& effect =
        make("[Effect] at=0,1,0 : ObjectEmitter rate=4 maxCount=2 shape=Box shapeSize=2 shapeHeight=0 shapeDepth=0\n");
    effect.component<ObjectEmitter>()->emitObject = World::makeTemplate("Spark");
    // At 4 copies a second, the first is due after 0.25 seconds.
    run(0.2f);
    EXPECT_EQ(effect.childCount(), 0);
    run(5);
    ASSERT_EQ(effect.childCount(), 2);
    const Vector3 place = effect.child(0)->transform().localPosition();
    // A box of size 2 reaches 1 to each side. The height is 0, and places are relative to the
    // effect, so its own y of 1 does not show.
    EXPECT_LE(std::abs(place.x), 1);
    EXPECT_EQ(place.y, 0);
    effect.child(0)->destroy();
    run(1);
    EXPECT_EQ(effect.childCount(), 2); // a new copy has replaced the destroyed one
    effect.hide();
    run(0.02f);
    EXPECT_EQ(effect.childCount(), 0);
}

TEST_F(Starters, AddCopiesAsChildren) {
    Object& effect = make("[Effect] : ActiveInstantiate bWaitForMessage objects=[Part none]\n  [Part] at=1,2,3\n");
    run(0.1f);
    EXPECT_EQ(effect.childCount(), 1);
    effect.send("SetStart");
    // The part and one copy: the entry "none" adds nothing. The copy is put at the effect's
    // origin, whereas ObjectDuplicate below keeps the place of its target.
    ASSERT_EQ(effect.childCount(), 2);
    EXPECT_EQ(effect.child(1)->transform().localPosition(), Vector3());

    Object& twin = make("[Effect] : ObjectDuplicate target=Part isStartActive=false\n  [Part] at=1,2,3\n");
    run(0.1f);
    ASSERT_EQ(twin.childCount(), 2);
    EXPECT_EQ(twin.child(1)->transform().localPosition(), (Vector3{1, 2, 3}));
    EXPECT_FALSE(twin.child(1)->isShown());
}

TEST_F(Starters, PassMessagesOn) {
    Object& effect = make(
        "[Effect] : ObjectFunctionCall functionName=Play targetObject=Group\n"
        "  [Group] : TransformCurveAnimationToGroup group=[{name=Up targets=[.] to=0,2,0 isPlayOnAwake=false}]\n");
    // "Up" is passed on as the argument of Play and picks the entry of that name. As isPlayOnAwake
    // is false, nothing else could have moved the group.
    effect.send("FunctionCall", "Up");
    run(2);
    EXPECT_EQ(effect.child(0)->transform().position().y, 2);
}

} // namespace
