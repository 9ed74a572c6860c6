#include "engine/widgets/Touches.h"

#include "engine/widgets/Button.h"
#include "engine/widgets/DragArea.h"
#include "engine/widgets/LongPress.h"
#include "engine/widgets/PressArea.h"
#include "tests/engine/widgets/Stage.h"

using namespace engine;

namespace {

class Ear : public Component {
public:
    static inline std::string heard;
    void OnClick() { heard += object().name() + " clicked. "; }
    void OnPress(bool on) { heard += object().name() + (on ? " down. " : " up. "); }
};
REGISTER(Ear, Component) { OPERATIONS(OnClick, OnPress); }

struct Touching : Stage {
    void SetUp() override {
        Stage::SetUp();
        Ear::heard.clear();
    }
    Widget& ear(Object& to, const char* name, Vector2 at = {}) {
        Widget& widget = add(to, name, at);
        widget.object().add<Ear>();
        return widget;
    }
    std::string tapped(Vector2 at = {}) {
        frame();
        Ear::heard.clear();
        tap(at);
        return Ear::heard;
    }
};

TEST_F(Touching, TheTopmostTakesItHoweverFaint) {
    Panel& front = root->addChild("Front").add<Panel>();
    front.depth = INT32_MAX;
    Widget& low = ear(*root, "Low");
    Widget& high = ear(*root, "High");
    Widget& veil = ear(front.object(), "Veil");
    add(front.object(), "Picture without ears").depth = 5;

    veil.setAlpha(0.004f);
    EXPECT_EQ(tapped(), "Veil down. Veil up. Veil clicked. ");
    veil.touchable = false; // a disabled collider lets it through
    EXPECT_EQ(tapped(), "High down. High up. High clicked. ");
    low.depth = 1;
    EXPECT_EQ(tapped(), "Low down. Low up. Low clicked. ");
    low.setAlpha(0);
    EXPECT_EQ(tapped(), "High down. High up. High clicked. ");
    high.object().hide();
    EXPECT_EQ(tapped(), "");
    EXPECT_FALSE(Touches::isOverWidget());
}

TEST_F(Touching, AClickNeedsBothEndsOnTheSameObject) {
    ear(*root, "Left", {-100, 0});
    ear(*root, "Right", {100, 0});
    frame();
    down({-100, 0});
    EXPECT_TRUE(Touches::isPressed(*root->find("Left")));
    up({100, 0});
    EXPECT_EQ(Ear::heard, "Left down. Left up. ");
}

TEST_F(Touching, NothingReachesWhatIsGoneOrDroppedInMidGesture) {
    for (auto how : {0, 1, 2}) {
        Widget& widget = ear(*root, "It");
        frame();
        Ear::heard.clear();
        down({});
        if (how == 0) widget.object().hide();
        if (how == 1) widget.object().destroy();
        if (how == 2) Touches::dropAll();
        up({});
        EXPECT_EQ(Ear::heard, how == 2 ? "It down. It up. " : "It down. ");
        if (Object* left = root->find("It")) left->destroy();
        frame();
    }
}

TEST_F(Touching, ClippedPartsAndWindowsOfOtherShapes) {
    Panel& window = root->addChild("Window").add<Panel>();
    window.clipSize = {100, 40};
    ear(window.object(), "It");
    EXPECT_EQ(tapped({0, 30}), "");
    EXPECT_NE(tapped({0, 15}), "");
    window.object().transform().setLocalScale({2, 2, 1});
    EXPECT_NE(tapped({0, 30}), "");
    window.object().transform().setLocalRotation(Quaternion::euler(0, 0, 90));
    EXPECT_EQ(tapped({0, 90}), "It down. It up. It clicked. ");
    EXPECT_EQ(tapped({90, 0}), "");
    window.object().transform().setLocalScale({0, 0, 1}); // a window that is still closed
    EXPECT_EQ(tapped(), "");
    window.object().transform().setLocalScale({1, 1, 0});
    EXPECT_NE(tapped(), "");
}

TEST_F(Touching, ACameraAnswersOnlyForItsPartOfTheScreen) {
    ear(*root, "Beyond", {-640, 0});
    ear(*root, "Seen");
    root->below<Camera>()->left = 0.5f;
    EXPECT_EQ(tapped({-320, 0}), "");
    EXPECT_EQ(tapped({320, 0}), "Seen down. Seen up. Seen clicked. ");
}

struct Counter : Component {
    int count = 0;
    Ref<Button> off;
    void Count() {
        count++;
        with(off, [](Button& button) { button.setEnabled(false); });
    }
};
REGISTER(Counter, Component) { OPERATIONS(Count); }

TEST_F(Touching, AClickMayDisableItsOwnButton) {
    ear(*root, "Below");
    Widget& widget = add("Button");
    Button& button = widget.object().add<Button>();
    Counter& counter = widget.object().add<Counter>();
    button.onClick.add(counter, "Count");
    counter.off = button;
    frame();
    Input::feedTouch(0, TouchPhase::Began, pixel({}));
    Input::feedTouch(1, TouchPhase::Began, pixel({}));
    frame();
    Input::feedTouch(0, TouchPhase::Ended, pixel({}));
    Input::feedTouch(1, TouchPhase::Ended, pixel({}));
    frame();
    widget.object().send("OnClick"); // the back key
    EXPECT_EQ(counter.count, 1);
    EXPECT_EQ(Ear::heard, ""); // greyed, it still covers what is below
    EXPECT_EQ(widget.tint, button.disabled);

    // Switched on while hidden it looks so when it is shown.
    widget.object().hide();
    button.setEnabled(true);
    widget.object().show();
    frame();
    EXPECT_EQ(widget.tint, Color());
}

struct Follower : Component {
    std::string heard;
    void Hold(bool on) { heard += on ? "held. " : "free. "; }
    void Turn(Vector2 way) { heard += way == Vector2{5, 0} ? "turned. " : "? "; }
};
REGISTER(Follower, Component) { OPERATIONS(Hold, Turn); }

TEST_F(Touching, AreasTellOthersOfPressesAndDrags) {
    Follower& follower = root->addChild("Elsewhere").add<Follower>();
    Object& area = add("Area").object();
    area.add<PressArea>().onPress.add(follower, "Hold");
    area.add<DragArea>().onDrag.add(follower, "Turn");
    frame();
    down({});
    move({5, 0});
    up({5, 0});
    down({});
    area.hide(); // nobody is left waiting for the end
    up({});
    EXPECT_EQ(follower.heard, "held. turned. free. held. free. ");
}

TEST_F(Touching, ALongPressComesOnceAndOnlyFromARestingFinger) {
    Widget& widget = add("Card", {}, 200, 200);
    LongPress& press = widget.object().add<LongPress>();
    int count = 0;
    press.onLongPress.add([&] { count++; });
    frame();
    setTimeScale(0);
    down({});
    move({4, 4});
    World::run(57);
    EXPECT_EQ(count, 0);
    World::run(70);
    EXPECT_EQ(count, 1);
    up({});
    down({});
    move({11, 0});
    World::run(70);
    EXPECT_EQ(count, 1);
}

} // namespace
