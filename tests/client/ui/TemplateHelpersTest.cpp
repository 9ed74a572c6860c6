/*
 * Builds small object trees from text templates and checks how helper components place them, pass
 * messages on, play tweens and follow touches. Ear components write the messages they get into one
 * common string, and heard() returns and empties it, so a single comparison checks which messages
 * came, in which order and how often. WorldClicks adds a camera and cubes with colliders to test
 * touches that reach objects in the world.
 */
#include "client/ui/parts/CSPlayTweenEvent.h"
#include "client/ui/parts/PanelUtil.h"
#include "client/ui/parts/TouchEffectorPreAlloc.h"
#include "engine/base/Log.h"
#include "engine/core/Time.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/TweenPosition.h"
#include "tests/client/ui/FromTemplate.h"

using namespace game;

namespace {

// Records the messages that it gets.
struct Ear : Component {
    // Static, so messages to different objects end up in one string in the order of their arrival.
    // It outlives a test, which is why TearDown() clears it.
    static inline std::string heard;
    void OnClicked(Object& object) { heard += " clicked:" + object.name(); }
    void OnText(std::string text) { heard += " text:" + text; }
    void OnDown(Object& object) { heard += " down:" + object.name(); }
    void OnUp() { heard += " up"; }
    void OnGone() { heard += " gone"; }
    void OnPress(bool down) { heard += down ? " press" : " release"; }
    void OnClick() { heard += " click"; }
    void OnSizeChange() { heard += " size"; }
};

struct TemplateHelpers : FromTemplate {
    void TearDown() override {
        Ear::heard.clear();
        // The tests change the screen size, and it would stay changed for the next test.
        Graphics::resize(1280, 720);
        FromTemplate::TearDown();
    }
    static std::string heard() { return std::exchange(Ear::heard, ""); }
};

TEST_F(TemplateHelpers, AdaptToTheScreenShape) {
    const char* text = R"(
[Box]
  [Place] : BaseAutoPosition oriPosX=100 oriPosY=90
  [Group] scale=2 : UIAutoResizer resizeAnchor=[Group]
    [Part] : Ear
  [Picture] : TextureAutoResizer basePos=30,60)";
    struct Case {
        int width, height;
        Vector2 place;
        float scale;
        const char* heard;
        Vector2 picture;
    };
    // The expected values follow from r = width / height. Place is multiplied by 1 + 16/9 - r: for
    // r = 2 that is 0.7778, so 100 becomes 77.78 and 90 becomes 70; for 960 by 720 it is 1.4444.
    // Picture is multiplied by r: 30 * 2 = 60 and 30 * 4/3 = 40. Group keeps its scale of 2 on the
    // wide screen and shrinks to 1.6 on the narrow one, where its child hears OnSizeChange.
    for (const Case& test :
         {Case{1440, 720, {77.78f, 70}, 2, "", {60, 120}}, Case{960, 720, {144.44f, 130}, 1.6f, " size", {40, 80}}}) {
        Graphics::resize(test.width, test.height);
        Object& box = build(text);
        frame();
        auto near = [&](const char* name, Vector2 at) {
            return distance(box.find(name)->transform().localPosition().xy(), at) < 0.01f;
        };
        EXPECT_TRUE(near("Place", test.place)) << test.width;
        EXPECT_TRUE(near("Picture", test.picture)) << test.width;
        EXPECT_NEAR(box.find("Group")->transform().localScale().x, test.scale, 0.001f) << test.width;
        EXPECT_EQ(heard(), test.heard) << test.width;
    }
}

TEST_F(TemplateHelpers, ArrangeLabelsFramesAndDepths) {
    Object& box = build(R"(
[Box]
  [Row] : CSUI_RepositionLabels labels=[One Two Three]
    [One]   at=10,5 : Label width=50
    [Two]   : Label width=30
    [Three] : Label width=20
  [Depths] : Widget depth=5 : CSUI_ResortDepth StartResort
    [A] : Widget depth=9
      [B] : Widget
    [C] : Widget
  [Frame] : UIScalePanel Sprite_TopRight=TR Sprite_MiddleRight=MR Sprite_BottomRight=BR Sprite_Background=Back Width=40 Height=20
    [TR] at=50,50
    [MR] at=50,0 scale=1,80,1
    [BR] at=50,-50
    [Back] scale=80,80,1
  [Preview] layer=UI : UILayerSetting bPreviewUI
    [Inner])");
    frame();
    auto at = [&](const char* name) { return box.find(name)->transform().localPosition(); };
    // Each label begins where the one before it ends, plus a gap of 10: One starts at 10 and is 50
    // wide, Two is 30 wide, so Three starts at 110. The height of 5 comes from One.
    EXPECT_EQ(at("Three"), (Vector3{10 + 50 + 10 + 30 + 10, 5, 0}));
    std::string depths;
    for (const char* name : {"A", "B", "C"}) depths += std::to_string(box.find(name)->component<Widget>()->depth);
    // Depths are numbered anew in tree order, beginning with the 5 of the parent: A gets 5 instead
    // of its own 9, B 6 and C 7.
    EXPECT_EQ(depths, "567");
    // Width=40 and Height=20 are added to what the template gives. The right edge moves from 50 to
    // 90 and the lower corner from -50 to -70; MR is stretched from 80 to 100, and Back from 80 by
    // 80 to 120 by 100.
    EXPECT_EQ(at("TR"), (Vector3{90, 50, 0}));
    EXPECT_EQ(at("MR"), (Vector3{90, 0, 0}));
    EXPECT_EQ(at("BR"), (Vector3{90, -70, 0}));
    EXPECT_EQ(box.find("MR")->transform().localScale(), (Vector3{1, 100, 1}));
    EXPECT_EQ(box.find("Back")->transform().localScale(), (Vector3{120, 100, 1}));
    // The setting is on the parent, so its layer has to reach the children too.
    EXPECT_EQ(layerName(box.find("Inner")->layer()), "UI-Preview");
}

TEST_F(TemplateHelpers, SendMessagesAndPlayTweens) {
    Object& box = build(R"(
[Box] : Ear
  [Page]   : UIFunction type=Disabled target=Box functionName=OnGone
  [Button] : Widget width=100 height=100
           : UIButtonPressEvent sendMessageTargetObject=Box messageName=OnDown
           : UIButtonUpDownEvent sendMessageTargetObject=Box downMessageName=OnNothing upMessageName=OnUp
           : UIButtonLongPressEvent PressTime=0.5 onLongPress=OnClick
  [Panel]  : PanelUtil : TweenPosition to=100,0,0 duration=0.2
  [Mover]  : CSPlayTweenEvent destTweener=[Moved] bReverse TurnOnDest TurnOffSelf
  [Moved]  hidden at=50,0 : TweenPosition off to=100,0,0 duration=0.2)");
    frame();
    box.find("Page")->hide();
    EXPECT_EQ(heard(), " gone");
    {
        LogCapture log;
        tap({0, 0});
        EXPECT_EQ(heard(), " down:Button up");
        EXPECT_EQ(log.count(LogKind::Error), 1); // the button calls OnNothing, which does not exist
    }
    // At 0.6 seconds the touch outlasts PressTime=0.5, so the click arrives while the finger is
    // still down, between "down" and "up". The short tap above gave no click.
    down({0, 0}), run(0.6), up({0, 0});
    EXPECT_EQ(heard(), " down:Button click up");
    run(0.3);
    Object& panel = *box.find("Panel");
    EXPECT_EQ(panel.transform().localPosition().x, 100);
    setTimeScale(0); // tweens run on real time
    // The panel hides only when its tween of 0.2 seconds has ended: it is still shown after 0.15
    // seconds and gone after 0.25.
    panel.component<PanelUtil>()->ClosePanel();
    run(0.15);
    EXPECT_TRUE(panel.isShown());
    run(0.1);
    EXPECT_FALSE(panel.isShown());

    Object& moved = *box.find("Moved");
    // One call hides Mover, shows Moved and plays its tween in reverse, towards 0 and not 100.
    // About halfway, Moved is near 25, half of the 50 at which it stood.
    box.find("Mover")->component<CSPlayTweenEvent>()->OnPlay();
    EXPECT_FALSE(box.find("Mover")->isShown());
    run(0.11);
    EXPECT_NEAR(moved.transform().localPosition().x, 25, 5);
    run(0.15);
    EXPECT_EQ(moved.transform().localPosition().x, 0);
}

// A cube in the middle of the view, with another one to its right, and a widget on the left.
struct WorldClicks : TemplateHelpers {
    static constexpr Vector2 cube{0, 0}, other{200, 0}, widget{-400, 0}, nothing{0, 300};
    void SetUp() override {
        TemplateHelpers::SetUp();
        // The widget must be touchable to keep a touch from the world behind it.
        add("Widget", widget).touchable = true;
        buildInWorld(R"(
[Stage]
  [Eye]   at=0,0,-5 tag=MainCamera : Camera layers=[World] depth=-1 : ClickTrigger
  [Cube]  layer=World : BoxCollider : Ear : ClickScale duration=0.1
          : UIButtonClickEvent sendMessageTargetObject=Cube linkedObject=Eye
          : ClickActive activeObject=Shown
  [Other] at=1.6,0 layer=World : BoxCollider : Ear
          : UIButtonClickEvent sendMessageTargetObject=Other messageName=OnText parameter=7
  [Shown] : UIFunction type=Enabled target=Cube functionName=OnGone)");
        frame();
        // Drops what the building itself may have sent, such as OnGone from Shown, so that each
        // test begins with an empty string.
        heard();
    }
};

TEST_F(WorldClicks, ClickObjectsWithColliders) {
    struct Case {
        Vector2 from, to;
        const char* heard;
    };
    // Press and release go to the object that was touched first, but UIButtonClickEvent goes by
    // the object under the finger when it is lifted. From cube to other, the cube hears the
    // release, Other gets its text:7, and no click is heard. Lifting over the widget gives neither
    // click nor text. "clicked:Eye" shows that linkedObject is passed on as the argument, and
    // OnText gets 7 as a string.
    for (const Case& test : {Case{cube, cube, " press gone release click clicked:Eye"},
                             {other, other, " press release click text:7"},
                             {cube, other, " press gone release text:7"},
                             {cube, widget, " press gone release"},
                             {widget, widget, ""},
                             {nothing, nothing, ""}}) {
        down(test.from), move(test.to), up(test.to);
        run(0.3); // the cube has moved aside and back
        EXPECT_EQ(heard(), test.heard);
    }
    const Transform& hopping = findObject("Cube")->transform();
    tap(cube);
    run(0.1);
    EXPECT_GT(hopping.localPosition().x, 1);
    run(0.2);
    // The comparison is exact: an offset left over from one click would add up over the next ones.
    EXPECT_EQ(hopping.localPosition(), Vector3());
}

TEST_F(TemplateHelpers, TouchEffectsFollowTheFinger) {
    Object& box = build(R"(
[Box] : TouchEffectorPreAlloc dragEffect=Drag endEffect=End
  [Drag] hidden
  [End] hidden)");
    auto shown = [&] {
        std::string names;
        // The names are cut to three letters, so the length of the result divided by 3 is the
        // number of visible effects.
        for (Object& child : box.children())
            if (child.isShown()) names += child.name().substr(0, 3);
        return names;
    };
    frame();
    EXPECT_EQ(shown(), "");
    down({100, 50});
    EXPECT_EQ(shown(), "Dra");
    move({200, -60});
    // Children 0 and 1 are the hidden templates, so child 2 is the first effect. It must have
    // followed the finger.
    EXPECT_LT(distance(box.child(2)->transform().localPosition(), {200, -60, 0}), 0.01f);
    up({200, -60});
    frame();
    // Lifting the finger takes the drag effect away and leaves the end effect in its place.
    EXPECT_EQ(shown(), "End");
    for (int i = 0; i < 10; i++) tap({0, 0}), frame();
    EXPECT_EQ(shown().size(), 8 * 3); // at most 8 effects, each listed with 3 letters
}

// Templates and senders name these functions as text, so each one has to be listed to be found.
REGISTER(Ear, Component) { OPERATIONS(OnClicked, OnText, OnDown, OnUp, OnGone, OnPress, OnClick, OnSizeChange); }

} // namespace
