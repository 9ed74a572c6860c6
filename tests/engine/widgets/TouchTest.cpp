#include "engine/widgets/Touches.h"

#include "engine/widgets/Button.h"
#include "engine/widgets/Carry.h"
#include "engine/widgets/DragArea.h"
#include "engine/widgets/LongPress.h"
#include "engine/widgets/PressArea.h"
#include "engine/widgets/ReadingTime.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/ScrollView.h"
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
    Widget& ear(Object& to, const std::string& name, Vector2 at = {}) {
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
    std::string tappedAfterALook(Vector2 at = {}) { // waits first, since a quick second tap may be ignored
        World::run(30);
        return tapped(at);
    }
};

TEST_F(Touching, TopmostWidgetGetsTheTouchEvenIfFaint) {
    Panel& front = root->addChild("Front").add<Panel>();
    front.depth = INT32_MAX;
    Widget& low = ear(*root, "Low");
    Widget& high = ear(*root, "High");
    Widget& veil = ear(front.object(), "Veil");
    add(front.object(), "Picture without ears").depth = 5;

    veil.setAlpha(0.004f);
    EXPECT_EQ(tappedAfterALook(), "Veil down. Veil up. Veil clicked. ");
    veil.touchable = false; // lets touches through
    EXPECT_EQ(tappedAfterALook(), "High down. High up. High clicked. ");
    low.depth = 1;
    EXPECT_EQ(tappedAfterALook(), "Low down. Low up. Low clicked. ");
    low.setAlpha(0);
    EXPECT_EQ(tappedAfterALook(), "High down. High up. High clicked. ");
    high.object().hide();
    EXPECT_EQ(tappedAfterALook(), "");
    EXPECT_FALSE(Touches::isOverWidget());
}

TEST_F(Touching, ClickNeedsPressAndReleaseOnTheSameObject) {
    ear(*root, "Left", {-100, 0});
    ear(*root, "Right", {100, 0});
    frame();
    down({-100, 0});
    EXPECT_TRUE(Touches::isPressed(*root->find("Left")));
    up({100, 0});
    EXPECT_EQ(Ear::heard, "Left down. Left up. ");
}

// What the first finger opens must be there before the second finger clicks, because it may cover the second button.
TEST_F(Touching, TwoFingersNeverClickInTheSameFrame) {
    ear(*root, "Left", {-100, 0});
    ear(*root, "Right", {100, 0});
    frame();
    for (const int finger : {0, 1}) Input::feedTouch(finger, TouchPhase::Began, pixel({finger * 200.0f - 100, 0}));
    frame();
    Ear::heard.clear();
    for (const int finger : {0, 1}) Input::feedTouch(finger, TouchPhase::Ended, pixel({finger * 200.0f - 100, 0}));
    frame();
    EXPECT_EQ(Ear::heard, "Left up. Left clicked. ");
    frame();
    EXPECT_EQ(Ear::heard, "Left up. Left clicked. Right up. Right clicked. ");
}

TEST_F(Touching, WhatHasJustAppearedWaitsUntilThePlayerHasReadIt) {
    Panel& sheet = root->addChild("Sheet").add<Panel>();
    sheet.object().add<ReadingTime>();
    ear(sheet.object(), "Buy");
    for (int opened = 0; opened < 2; opened++) {
        for (int taps = 0; taps < 8; taps++) EXPECT_EQ(tapped(), ""); // 24 frames, less than the reading time
        down({}); // pressed within the reading time, so this is no click, although the finger is lifted later
        World::run(10);
        up({});
        EXPECT_EQ(Ear::heard, "");
        EXPECT_EQ(tapped(), "Buy down. Buy up. Buy clicked. ");
        sheet.object().hide();
        frame();
        sheet.object().show();
    }
}

TEST_F(Touching, ASingleTapOnWhatHasJustAppearedIsHeardLater) {
    World::run(30);
    Panel& sheet = root->addChild("Sheet").add<Panel>();
    sheet.object().add<ReadingTime>();
    ear(sheet.object(), "Buy");
    World::run(15);
    EXPECT_EQ(tapped(), "");
    World::run(20);
    EXPECT_EQ(Ear::heard, "Buy down. Buy up. Buy clicked. ");
}

// One question often follows another at the same place. A slow double tap must not answer both.
TEST_F(Touching, ASlowDoubleTapAnswersOneQuestion) {
    ear(*root, "First");
    Panel& sheet = root->addChild("Sheet").add<Panel>();
    sheet.object().add<ReadingTime>();
    ear(sheet.object(), "Buy");
    sheet.object().hide();
    World::run(60);
    EXPECT_EQ(tapped(), "First down. First up. First clicked. ");
    sheet.object().show();
    World::run(25);
    EXPECT_EQ(tapped(), "");
    World::run(20);
    EXPECT_EQ(Ear::heard, "");
}

TEST_F(Touching, TheSecondTouchOfADoubleTouchMissesTheScreenThatTheFirstOneHasOpened) {
    ear(*root, "Set out");
    Panel& screen = root->addChild("Map").add<Panel>();
    ear(screen.object(), "Hell");
    ear(screen.object(), "Stage", {0, 200});
    screen.object().hide();
    World::run(60);
    EXPECT_EQ(tapped(), "Set out down. Set out up. Set out clicked. ");
    screen.object().show();
    EXPECT_EQ(tapped(), "");
    EXPECT_EQ(tapped({0, 200}), "Stage down. Stage up. Stage clicked. "); // a quick tap at another place counts
    World::run(20);
    EXPECT_EQ(tapped(), "Hell down. Hell up. Hell clicked. ");
}

// A player who presses the close button twice must not press the button behind the window.
TEST_F(Touching, ARepeatedPressOnAWindowThatHasClosedReachesNothing) {
    ear(*root, "Set out");
    ear(*root, "Tasks", {0, 200});
    Panel& window = root->addChild("Window").add<Panel>();
    window.depth = 1;
    ear(window.object(), "X");
    for (const int held : {1, 90})          // frames for which the close button is held
        for (const int closing : {0, 20}) { // frames until the window has closed
            window.object().show();
            World::run(60);
            Ear::heard.clear();
            down({});
            World::run(held);
            up({});
            EXPECT_EQ(Ear::heard, "X down. X up. X clicked. ");
            World::run(closing);
            window.object().hide();
            EXPECT_EQ(tapped({5, 5}), "");
            EXPECT_EQ(tapped({0, 200}), "Tasks down. Tasks up. Tasks clicked. ");
            World::run(20);
            EXPECT_EQ(tapped(), "Set out down. Set out up. Set out clicked. ");
        }
}

TEST_F(Touching, AButtonThatStaysCountsEveryPress) {
    ear(*root, "Plus");
    Panel& sign = root->addChild("Busy").add<Panel>(); // a waiting sign, which covers the button for a moment
    sign.depth = 1;
    ear(sign.object(), "Sign");
    sign.object().hide();
    World::run(60);
    for (int presses = 0; presses < 10; presses++) {
        EXPECT_EQ(tapped(), "Plus down. Plus up. Plus clicked. ");
        sign.object().show();
        World::run(2);
        sign.object().hide();
    }
}

TEST_F(Touching, AQuickPressReachesTheRowThatWasScrolledThere) {
    Panel& window = root->addChild("Window").add<Panel>();
    window.clipSize = {200, 300};
    ScrollView& view = window.object().add<ScrollView>();
    for (int i = 0; i < 10; i++) ear(window.object(), "Row", {0, -100.0f * static_cast<float>(i)});
    World::run(60);
    for (const bool byWheel : {false, true}) {
        EXPECT_EQ(tapped(), "Row down. Row up. Row clicked. ");
        if (byWheel) {
            Input::feedWheel(-1);
            frame();
        } else {
            down({});
            for (float way = 10; way <= 110; way += 10) move({0, way});
            up({0, 110});
        }
        while (view.isMoving()) frame();
        EXPECT_EQ(tapped(), "Row down. Row up. Row clicked. ");
        World::run(60);
    }
}

TEST_F(Touching, ARepeatedPressSparesTheRowThatHasMovedUp) {
    Panel& window = root->addChild("Window").add<Panel>();
    window.clipSize = {200, 400};
    window.object().add<ScrollView>();
    RowList& list = add<RowList>(window.object(), "List", {0, 200}, 200, 400);
    list.row = ear(list.object(), "Row", {}).object();
    std::vector<std::string> friends = {"Ann", "Bea", "Cid"};
    list.fill = [&](int index, Object& row) { row.setName(friends[static_cast<size_t>(index)]); };
    list.setCount(3);
    World::run(60);
    const Vector2 first{0, 150};
    EXPECT_EQ(tapped(first), "Ann down. Ann up. Ann clicked. ");
    World::run(90); // in the game, the row is removed only when the server has answered
    friends.erase(friends.begin());
    list.setCount(2);
    EXPECT_EQ(tapped(first), "");
    World::run(30);
    EXPECT_EQ(tapped(first), "Bea down. Bea up. Bea clicked. ");
}

TEST_F(Touching, HiddenDestroyedAndDroppedObjectsGetNoClick) {
    for (auto how : {0, 1, 2}) {
        Widget& widget = ear(*root, "It");
        World::run(30);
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

TEST_F(Touching, ClippedPartsGetNoTouchInScaledAndTurnedPanels) {
    Panel& window = root->addChild("Window").add<Panel>();
    window.clipSize = {100, 40};
    ear(window.object(), "It");
    EXPECT_EQ(tappedAfterALook({0, 30}), "");
    EXPECT_NE(tappedAfterALook({0, 15}), "");
    window.object().transform().setLocalScale({2, 2, 1});
    EXPECT_NE(tappedAfterALook({0, 30}), "");
    window.object().transform().setLocalRotation(Quaternion::euler(0, 0, 90));
    EXPECT_EQ(tappedAfterALook({0, 90}), "It down. It up. It clicked. ");
    EXPECT_EQ(tappedAfterALook({90, 0}), "");
    window.object().transform().setLocalScale({0, 0, 1}); // closed windows have this scale
    EXPECT_EQ(tappedAfterALook(), "");
    window.object().transform().setLocalScale({1, 1, 0});
    EXPECT_NE(tappedAfterALook(), "");
}

TEST_F(Touching, CameraTakesTouchesOnlyInItsPartOfTheScreen) {
    ear(*root, "Beyond", {-640, 0});
    ear(*root, "Seen");
    root->below<Camera>()->left = 0.5f;
    EXPECT_EQ(tapped({-320, 0}), "");
    EXPECT_EQ(tapped({320, 0}), "Seen down. Seen up. Seen clicked. ");
}

// A camera draws a panel with all its widgets, whatever layers the widgets have. Touches must use this camera, too.
TEST_F(Touching, PlacesAreThoseOfTheCameraThatShowsThePanel) {
    World::reset();
    root = &World::make("UI Root");
    root->setLayer(layerNumber("UI"));
    root->add<UIRoot>();
    root->add<Panel>();
    Camera& flat = root->addChild("Camera").add<Camera>();
    flat.orthographic = true;
    flat.layers = {"UI"};
    flat.nearPlane = -10;
    Camera& world = World::make("World").add<Camera>();
    world.depth = 10;
    world.withoutLayers = {"UI"};
    Widget& widget = add("It", {100, 50});
    ASSERT_EQ(widget.object().layer(), 0);
    frame();
    Rect rect = Touches::screenRect(widget);
    EXPECT_NEAR(rect.x, 640 + 50, 0.1f);
    EXPECT_NEAR(rect.y, 360, 0.1f);
    Vector3 point = widget.transform().toLocal(Touches::worldPoint(pixel({110, 45}), widget.object()));
    EXPECT_NEAR(point.x, 10, 0.1f);
    EXPECT_NEAR(point.y, -5, 0.1f);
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

TEST_F(Touching, ClickHandlerCanDisableItsButton) {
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
    widget.object().send("OnClick"); // the back key sends this message, too
    EXPECT_EQ(counter.count, 1);
    EXPECT_EQ(Ear::heard, ""); // a disabled button still covers what lies below
    EXPECT_EQ(widget.tint, button.disabled);

    // A button that is enabled while it is hidden has its normal colours when it is shown.
    widget.object().hide();
    button.setEnabled(true);
    widget.object().show();
    frame();
    EXPECT_EQ(widget.tint, Color());
}

struct Row : Component {};
REGISTER(Row, Component) {}
struct Screen : Component {
    std::string heard;
    void OnRow(Row* row) { heard += row->object().name() + ". "; }
};
REGISTER(Screen, Component) { OPERATIONS(OnRow); }

TEST_F(Touching, EventGivesTheComponentBesideOrAboveItsButton) {
    Screen& screen = root->add<Screen>();
    Object& first = add("First").object();
    Object& second = add("Second", {200, 0}).object();
    first.add<Row>();
    second.add<Row>();
    first.add<Button>().onClick.add(screen, "OnRow");
    add(second, "Go").object().add<Button>().onClick.add(screen, "OnRow");
    frame();
    tap(first);
    tap(*second.find("Go"));
    EXPECT_EQ(screen.heard, "First. Second. ");
}

struct Follower : Component {
    std::string heard;
    void Hold(bool on) { heard += on ? "held. " : "free. "; }
    void Turn(Vector2 way) { heard += way == Vector2{5, 0} ? "turned. " : "? "; }
};
REGISTER(Follower, Component) { OPERATIONS(Hold, Turn); }

TEST_F(Touching, AreasForwardPressesAndDrags) {
    Follower& follower = root->addChild("Elsewhere").add<Follower>();
    Object& area = add("Area").object();
    area.add<PressArea>().onPress.add(follower, "Hold");
    area.add<DragArea>().onDrag.add(follower, "Turn");
    frame();
    down({});
    move({5, 0});
    up({5, 0});
    down({});
    area.hide(); // hiding the area also reports the release
    up({});
    EXPECT_EQ(follower.heard, "held. turned. free. held. free. ");
}

TEST_F(Touching, WhatHasFollowedTheFingerIsNotClicked) {
    ear(*root, "Map").object().add<DragArea>();
    frame();
    down({});
    move({3, 3}); // a finger that taps always moves a little
    up({3, 3});
    EXPECT_EQ(Ear::heard, "Map down. Map up. Map clicked. ");
    Ear::heard.clear();
    down({});
    move({30, 0});
    move({3, 0});
    up({3, 0});
    EXPECT_EQ(Ear::heard, "Map down. Map up. ");
}

struct Place : Component {
    std::string got;
    void OnDrop(Ear* ear) { got += ear->object().name() + ". "; }
};
REGISTER(Place, Component) { OPERATIONS(OnDrop); }

TEST_F(Touching, HeldObjectIsCarriedAndDropped) {
    Panel& window = root->addChild("Window").add<Panel>();
    window.clipSize = {200, 300};
    ScrollView& view = window.object().add<ScrollView>();
    for (int i = 0; i < 10; i++)
        ear(window.object(), "Card", {0, -100.0f * static_cast<float>(i)}).object().add<Carry>();
    Place& place = add("Place", {300, 0}).object().add<Place>();
    frame();
    float start = view.position().y;
    down({0, 0});
    move({0, 30}); // scrolls, since the finger has not rested
    move({0, 60});
    World::run(30);
    EXPECT_FALSE(root->find("Carried"));
    up({0, 60});
    EXPECT_GT(view.position().y, start + 20);
    World::run(120);

    Ear::heard.clear();
    down({0, 0});
    World::run(20);
    ASSERT_TRUE(root->find("Carried"));
    up({0, 0}); // a slow tap is still a click
    EXPECT_EQ(Ear::heard, "Card down. Card up. Card clicked. ");

    start = view.position().y;
    down({0, 0});
    World::run(20);
    move({200, 30});
    move({300, 10});
    EXPECT_NEAR(root->find("Carried")->transform().localPosition().x, 300, 0.1f);
    EXPECT_EQ(view.position().y, start);
    up({300, 10});
    EXPECT_EQ(place.got, "Card. ");
    EXPECT_FALSE(root->find("Carried"));
}

TEST_F(Touching, LongPressNeedsARestingFinger) {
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
