#include "engine/widgets/Widget.h"

#include "engine/device/Platform.h"
#include "engine/draw/WorldText.h"
#include "engine/store/Settings.h"
#include "engine/widgets/Follow.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/PickList.h"
#include "engine/widgets/ProgressBar.h"
#include "engine/widgets/Slider.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/TextureWidget.h"
#include "engine/widgets/Touches.h"
#include "tests/engine/draw/Screen.h"
#include "tests/engine/widgets/Stage.h"

using namespace engine;

namespace {

using Widgets = Stage;

TEST_F(Widgets, AlphaMultipliesDownTheTree) {
    Panel& panel = root->addChild("Panel").add<Panel>();
    Widget& group = add(panel.object(), "Group");
    Widget& inner = add(group.object().addChild("Between"), "Inner");
    panel.setAlpha(0.5f);
    group.color = {1, 0, 0, 0.5f};
    inner.object().send("setAlpha", 0.5f);
    EXPECT_FLOAT_EQ(inner.finalAlpha(), 0.125f);
    EXPECT_EQ(group.alpha(), 0.5f);
    Object& elsewhere = root->addChild("Elsewhere");
    inner.object().setParent(elsewhere);
    EXPECT_FLOAT_EQ(inner.finalAlpha(), 0.5f);
}

TEST_F(Widgets, RaisingDepthsKeepsTheOrderWithinAScreen) {
    Panel& panel = root->addChild("Panel").add<Panel>();
    panel.depth = INT32_MAX - 5;
    Widget& upper = add(panel.object(), "Upper");
    upper.depth = 7;
    upper.object().hide();
    raiseDepths(panel.object(), 1000);
    EXPECT_EQ(panel.depth, INT32_MAX);
    EXPECT_EQ(upper.depth, 1007);
    Widget& last = add(panel.object(), "Last");
    renumberDepths(panel.object(), 3);
    EXPECT_EQ(upper.depth, 3);
    EXPECT_EQ(last.depth, 4);
}

TEST_F(Widgets, LocalizedUpdatesOnMessageAndWhenShown) {
    Localization::clear();
    Localization::merge("KEY,English,Korean\nText_Rank,Rank {0} of {1:D2},{1}명 중 {0}위\nText_Ok,Fine,좋아\n");
    Localization::setLanguage("English");
    Label& label = add<Label>("Label", {}, 0, 0);
    Localized& text = label.object().add<Localized>();
    text.key = "Text_Ok";
    EXPECT_EQ(label.text, "");
    root->broadcast("OnLocalize");
    EXPECT_EQ(label.text, "Fine");
    changeLanguage("Korean");
    EXPECT_EQ(label.text, "좋아");
    text.setEnabled(false);
    label.text = "As it stands";
    changeLanguage("English");
    EXPECT_EQ(label.text, "As it stands");
    text.key = "Text_Unknown";
    text.setEnabled(true);
    EXPECT_EQ(label.text, "Text_Unknown");
    EXPECT_EQ(localized("Text_Rank", 3, 7), "Rank 3 of 07");
    EXPECT_EQ(localized("Text_Rank", 3), "Rank 3 of {1:D2}");
    Localization::clear();
    Settings::remove("Language");
}

TEST_F(Widgets, SignsInTheWorldAreLocalized) {
    Localization::clear();
    Localization::merge("KEY,English,Korean\nText_Ok,Fine,좋아\n");
    Localization::setLanguage("English");
    Object& sign = World::make("Sign");
    WorldText& words = sign.add<WorldText>();
    sign.add<Localized>().key = "Text_Ok";
    changeLanguage("Korean");
    EXPECT_EQ(words.text, "좋아");
    Localization::clear();
    Settings::remove("Language");
}

TEST_F(Widgets, LabelSizeFollowsItsText) {
    Label& label = add<Label>("Label", {}, 0, 0);
    label.text = "영웅의 검";
    Vector2 small = label.extent();
    label.size = 48;
    EXPECT_NEAR(label.extent().x, small.x * 2, 4);
    label.width = static_cast<int>(small.x);
    label.overflow = TextOverflow::Height;
    EXPECT_GT(label.extent().y, small.y * 3);
    label.pivot = Pivot::TopRight;
    EXPECT_EQ(label.rect().right(), 0);
    EXPECT_EQ(label.rect().top(), 0);
    label.text = "[url=User_7]Mina[/url] waves";
    label.width = 0;
    EXPECT_EQ(label.linkAt(label.transform().toWorld({label.rect().x + 10, -20, 0})), "User_7");
    EXPECT_EQ(label.linkAt(label.transform().toWorld({-10, -20, 0})), "");
}

TEST_F(Widgets, SliderFollowsTheFingerAndReportsChanges) {
    Widget& track = add("Track", {}, 220, 20);
    Widget& bar = add(track.object(), "Bar", {-100, 0}, 0, 10);
    Slider& slider = track.object().add<Slider>();
    slider.bar = bar;
    slider.margin = 10;
    slider.steps = 4;
    int told = 0;
    slider.onChange.add([&] { told++; });
    frame();
    EXPECT_FALSE(bar.object().isShown());
    down({-40, 0});
    EXPECT_EQ(slider.value(), 0.25f);
    move({500, 300});
    EXPECT_EQ(slider.value(), 1);
    up({500, 300});
    EXPECT_EQ(bar.width, 200);
    slider.set(0.6f);
    slider.set(0.5f);
    EXPECT_EQ(slider.value(), 0.5f);
    EXPECT_EQ(told, 3);
}

TEST_F(Widgets, GaugeShowsALossForAMoment) {
    Widget& box = add("Gauge", {}, 100, 20);
    ProgressBar& bar = box.object().add<ProgressBar>();
    bar.bar = add(box.object(), "Fill");
    bar.lost = add(box.object(), "Lost");
    bar.set(1);
    World::run(2);
    bar.set(0.4f);
    frame(0.25);
    EXPECT_EQ(bar.bar->width, 40);
    EXPECT_EQ(bar.lost->width, 70);
    frame(0.25);
    EXPECT_EQ(bar.lost->width, 40);
    bar.set(0.9f); // a gain shows at once
    frame();
    EXPECT_EQ(bar.lost->width, 90);
}

TEST_F(Widgets, GaugeFillsItsSpriteOrLetsItGrow) {
    Widget& box = add("Gauge", {}, 100, 20);
    ProgressBar& bar = box.object().add<ProgressBar>();
    Sprite& sprite = box.object().addChild("Fill").add<Sprite>();
    bar.bar = sprite;
    const struct {
        std::optional<SpriteKind> kind;
        int width;
        float fill;
    } rows[] = {{{}, 100, 0.4f},
                {SpriteKind::Sliced, 100, 0.4f},
                {SpriteKind::Filled, 70, 0.4f}, // only its fill changes
                {SpriteKind::Simple, 40, 1},
                {SpriteKind::Tiled, 40, 1}};
    for (const auto& row : rows) {
        sprite.kind = row.kind;
        sprite.width = 70;
        sprite.fill = 1;
        bar.set(0.4f);
        frame();
        EXPECT_EQ(sprite.width, row.width);
        EXPECT_EQ(sprite.fill, row.fill);
    }
}

TEST_F(Widgets, FollowKeepsAWidgetOverAThingOfTheWorld) {
    Camera& camera = World::make("World").add<Camera>();
    camera.object().setTag("MainCamera");
    camera.depth = -1;
    camera.withoutLayers = {"UI"};
    root->setLayerBelow(layerNumber("UI"));
    root->below<Camera>()->layers = {"UI"};
    Object& thing = World::make("Thing");
    thing.transform().setPosition({0, 1, 10});
    Widget& mark = add("Mark");
    Follow& follow = mark.object().add<Follow>();
    follow.target = thing;
    follow.height = -1;
    World::run(2);
    EXPECT_TRUE(follow.isOnScreen());
    EXPECT_NEAR(Touches::screenRect(mark).centre().x, 640, 0.1f);
    EXPECT_NEAR(Touches::screenRect(mark).centre().y, 360, 0.1f);
    thing.transform().setPosition({2, 1, 10});
    frame();
    EXPECT_NEAR(Touches::screenRect(mark).centre().x, camera.worldToScreen({2, 0, 10}).x, 0.1f);
    thing.transform().setPosition({0, 1, -10}); // behind the camera
    frame();
    EXPECT_FALSE(follow.isOnScreen());
    EXPECT_GT(Touches::screenRect(mark).x, 1280);
}

TEST_F(Widgets, PickListClosesOnAChoiceOrATouchElsewhere) {
    Localization::clear();
    Localization::merge("KEY,English,Korean\nSword,Sword,검\nBow,Bow,활\n");
    Localization::setLanguage("English");
    Widget& control = add("Control", {}, 200, 40);
    Label& shown = add<Label>(control.object(), "Shown", {}, 0, 0);
    Widget& frame = add(control.object(), "List", {0, -20}, 200, 60);
    frame.pivot = Pivot::Top;
    Widget& row = add(frame.object(), "Row", {0, -30}, 200, 40);
    add<Label>(row.object(), "Text", {}, 0, 0);
    PickList& list = control.object().add<PickList>();
    list.label = shown;
    list.list = frame.object();
    list.row = row.object();
    list.rowHeight = 40;
    list.items = {"Sword", "Bow"};
    list.Close();
    int changes = 0;
    list.onChange.add([&] { changes++; });
    World::run(1);
    tap({});
    World::run(1);
    EXPECT_TRUE(list.isOpen());
    EXPECT_EQ(frame.height, 100);
    tap({0, -20 - 30 - 40}); // the second row
    EXPECT_EQ(list.value(), "Bow");
    EXPECT_FALSE(list.isOpen());
    changeLanguage("Korean");
    EXPECT_EQ(shown.text, "활");
    list.Open();
    World::run(1);
    tap({400, 0});
    EXPECT_FALSE(list.isOpen());
    list.set("Bow");
    EXPECT_EQ(changes, 1);
    Localization::clear();
    Settings::remove("Language");
}

struct Writing : Stage {
    Label* label = nullptr;
    TextInput* input = nullptr;
    void SetUp() override {
        Stage::SetUp();
        Widget& field = add("Field", {}, 300, 50);
        label = &add<Label>(field.object(), "Label", {}, 280, 40);
        input = &field.object().add<TextInput>();
        input->placeholder = "Your name";
        input->limit = 4;
        frame();
    }
    void press(Key key) {
        Input::feedKey(key, true);
        frame();
        Input::feedKey(key, false);
        frame();
    }
};

TEST_F(Writing, LimitsCharactersAndSupportsInputMethods) {
    EXPECT_EQ(label->text, "Your name");
    Input::feedText("lost");
    frame();
    tap({});
    EXPECT_TRUE(Input::takesText());
    Input::feedComposing("ㅇ", 1);
    frame();
    EXPECT_EQ(label->text, "ㅇ");
    EXPECT_EQ(input->text(), "");
    press(Key::Backspace); // the input method handles this key while it composes
    Input::feedText("영웅");
    frame();
    press(Key::Left);
    Input::feedText("검과 방패\n");
    frame();
    EXPECT_EQ(input->text(), "영검과웅");
    press(Key::Backspace);
    press(Key::End);
    press(Key::Delete);
    EXPECT_EQ(input->text(), "영검웅");
    std::string submitted;
    input->onSubmit.add([&] { submitted = input->text(); });
    press(Key::Enter);
    EXPECT_EQ(submitted, "영검웅");
    EXPECT_FALSE(Input::takesText());
    input->digitsOnly = true;
    input->set("a1b2-3456");
    EXPECT_EQ(input->text(), "1234");
    input->set("");
    EXPECT_EQ(label->text, "Your name");
}

TEST_F(Writing, KeepsTheCaretOutOfThePlaceholder) {
    input->manyLines = true;
    input->placeholder = "Your\nname";
    tap({});
    press(Key::Down);
    Input::feedText("ab");
    frame();
    press(Key::Backspace);
    EXPECT_EQ(input->text(), "a");
}

TEST_F(Writing, MovesTheCaretAsItIsSeen) {
    input->limit = 0;
    input->set("אבג");
    tap({});
    press(Key::End);
    press(Key::Right); // Hebrew runs to the left, so this goes back over the last letter
    Input::feedText("x");
    frame();
    EXPECT_EQ(input->text(), "אבxג");
    input->set("ab גד ef");
    tap({});
    press(Key::Home);
    for (int i = 0; i < 9; i++) press(Key::Right);
    Input::feedText("!");
    frame();
    EXPECT_EQ(input->text(), "ab גד ef!") << "it passes every word";
    press(Key::Home);
    press(Key::Left);
    Input::feedText("!");
    frame();
    EXPECT_EQ(input->text(), "!ab גד ef!");
}

// When a field is left, the text that is being composed is written into it. The input method then confirms the same
// text, which the next field must not receive again.
TEST_F(Writing, WritesWhatIsBeingComposedWhenTheFieldIsLeft) {
    const std::pair<const char*, std::function<void()>> ways[] = {
        {"a touch elsewhere", [] { tap({500, 300}); }},
        {"a touch in the text", [] { tap({-130, 0}); }},
        {"another window", [] { Input::feedComposed(), frame(); }},
        {"a button that submits", [this] { input->Submit(); }},
        {"a form that closes", [this] { input->object().hide(); }},
    };
    for (auto& [way, leave] : ways) {
        input->set("");
        tap({});
        Input::feedText("안");
        frame();
        Input::feedComposing("녕", 1);
        frame();
        EXPECT_EQ(input->text(), "안") << way;
        leave();
        EXPECT_EQ(input->text(), "안녕") << way;
        input->object().show();
        frame();
        tap({});
        Input::feedComposing("", 0);
        Input::feedText("녕");
        frame();
        EXPECT_EQ(input->text(), "안녕") << way;
        Input::feedComposing("녕", 1);
        Input::feedText("녕");
        frame();
        EXPECT_EQ(input->text(), "안녕녕") << way;
    }
}

TEST_F(Writing, TakesLettersThatWereComposedInAFieldBefore) {
    tap({});
    Input::feedComposing("ni", 2);
    frame();
    tap({500, 300}); // leaves the field; in this test, the input method never confirms "ni"
    input->set("");
    tap({});
    Input::feedKey(Key::N, true);
    Input::feedText("n");
    frame();
    EXPECT_EQ(input->text(), "n");
}

TEST_F(Writing, RepeatsHeldKeysButSubmitsOnce) {
    int submitted = 0;
    input->onSubmit.add([&] { submitted++; });
    input->set("abcd");
    tap({130, 0}); // puts the caret behind the text
    for (int i = 0; i < 3; i++) {
        Input::feedKey(Key::Backspace, true);
        frame();
    }
    EXPECT_EQ(input->text(), "a");
    Input::feedKey(Key::Enter, true);
    frame();
    input->Write(); // reopens the field while Enter is still held down
    Input::feedKey(Key::Enter, true);
    frame();
    EXPECT_EQ(submitted, 1);
    EXPECT_TRUE(input->isWriting());
}

TEST_F(Writing, CopiesCutsAndPastesTheWholeText) {
    const auto shortcut = [](Key key) {
        for (const bool down : {true, false})
            for (const Key each : {Key::Control, key}) Input::feedKey(each, down);
        frame();
    };
    PlatformRecorder platform;
    input->set("one");
    tap({-130, 0}); // puts the caret before the text
    shortcut(Key::C);
    EXPECT_EQ(platform.clipboard, "one");
    platform.clipboard = "2\n3";
    shortcut(Key::V);
    EXPECT_EQ(input->text(), "2one") << "at the caret, within the limit";
    shortcut(Key::A);
    platform.clipboard = "four";
    shortcut(Key::V);
    EXPECT_EQ(input->text(), "four");
    platform.clipboard = "";
    shortcut(Key::A);
    shortcut(Key::V);
    EXPECT_EQ(input->text(), "four") << "there is nothing to paste";
    shortcut(Key::X);
    EXPECT_EQ(input->text(), "");
    EXPECT_EQ(platform.clipboard, "four");
    input->set("five");
    shortcut(Key::A);
    press(Key::Backspace);
    EXPECT_EQ(input->text(), "");
}

// After a long frame, several keys arrive at once.
TEST_F(Writing, AppliesKeysAndLettersInTheirOrder) {
    const auto strike = [](Key key, const char* text = "") {
        Input::feedKey(key, true);
        if (*text) Input::feedText(text);
        Input::feedKey(key, false);
    };
    input->limit = 0;
    input->set("axx");
    tap({130, 0}); // puts the caret behind the text
    strike(Key::Backspace);
    strike(Key::Backspace);
    strike(Key::B, "b");
    strike(Key::Home);
    strike(Key::C, "c");
    frame();
    EXPECT_EQ(input->text(), "cab");
    Input::feedComposing("ㅇ", 1);
    frame();
    strike(Key::Home); // makes the input method confirm its text, which is reported after the key
    Input::feedText("영");
    strike(Key::D, "d");
    frame();
    EXPECT_EQ(input->text(), "dc영ab");
}

TEST_F(Writing, ReplacesTheWholeTextByACapitalLetter) {
    Object* choice = nullptr;
    const auto isChosen = [&] { return choice && choice->isActive(); };
    const auto chooseAll = [&] {
        Input::feedKey(Key::Control, true);
        press(Key::A);
        Input::feedKey(Key::Control, false);
        frame();
        for (Object& mark : label->object().children()) choice = &mark; // the last child highlights the selected text
    };
    PlatformRecorder platform;
    input->set("old");
    tap({});
    chooseAll();
    ASSERT_TRUE(isChosen());
    Input::feedKey(Key::Shift, true);
    frame();
    Input::feedText("N");
    frame();
    EXPECT_EQ(input->text(), "N");
    chooseAll();
    ASSERT_TRUE(isChosen());
    Input::feedKey(Key::Control, true);
    press(Key::X);
    EXPECT_EQ(input->text(), "");
    EXPECT_FALSE(isChosen()) << "the hint is no text";
}

TEST_F(Writing, ManyLinesAreWalkedThroughByKeys) {
    input->manyLines = true;
    input->limit = 0;
    label->height = 0;
    tap({});
    Input::feedText("one");
    frame();
    press(Key::Enter);
    Input::feedText("two");
    frame();
    press(Key::Up);
    Input::feedText("!");
    frame();
    press(Key::Down);
    Input::feedText("?");
    frame();
    EXPECT_EQ(input->text(), "one!\ntwo?");
    EXPECT_TRUE(input->isWriting());
}

TEST_F(Writing, TouchElsewhereOrBackKeyEndsEditing) {
    tap({});
    tap({500, 300});
    EXPECT_FALSE(input->isWriting());
    tap({});
    Input::feedKey(Key::Back, true);
    frame();
    EXPECT_FALSE(input->isWriting());
    EXPECT_FALSE(Input::wentDown(Key::Back));
}

using Drawn = Screen;

TEST_F(Drawn, ACroppedPictureFillsAnyShapeWithItsMiddleOrFocus) {
    Object& root = World::make("UI Root");
    root.add<UIRoot>();
    Camera& camera = root.addChild("Camera").add<Camera>();
    camera.orthographic = true;
    camera.nearPlane = -10;
    Image stripes(90, 30, {1, 0, 0, 1}); // three stripes: red, green, blue
    stripes.paste(Image(30, 30, {0, 1, 0, 1}), 30, 0);
    stripes.paste(Image(30, 30, {0, 0, 1, 1}), 60, 0);
    Texture texture("stripes", stripes);
    TextureWidget& widget = Stage::add<TextureWidget>(root, "Picture", {}, 700, 700);
    widget.texture = texture;
    widget.cropped = true;
    const Image narrow = shown(); // a pixel is four units wide and high
    expectColor(narrow, 80, 90, {0, 1, 0, 1});
    expectColor(narrow, 240, 90, {0, 1, 0, 1});
    widget.focus.x = 0.9f; // the widget uses a smaller value, so that the picture still fills it
    const Image right = shown();
    expectColor(right, 80, 90, {0, 0, 1, 1});
    expectColor(right, 240, 90, {0, 0, 1, 1});
    widget.width = 1280;
    widget.height = 200;
    const Image wide = shown();
    expectColor(wide, 4, 90, {1, 0, 0, 1});
    expectColor(wide, 160, 90, {0, 1, 0, 1});
    expectColor(wide, 316, 90, {0, 0, 1, 1});
}

TEST_F(Drawn, PicturesAddLightAndPlatesFadeAlone) {
    Object& root = World::make("UI Root");
    root.add<UIRoot>();
    Camera& camera = root.addChild("Camera").add<Camera>();
    camera.orthographic = true;
    camera.nearPlane = -10;
    camera.background = {0.25f, 0.25f, 0.25f, 1};
    Texture white("white", Image(4, 4, {1, 1, 1, 1}));
    const Image pixel(4, 4, {1, 1, 1, 1});
    Atlas atlas("atlas", {{"plain", pixel, {}}});
    TextureWidget& light = Stage::add<TextureWidget>(root, "Light", {-400, 0}, 200, 200);
    light.texture = white;
    light.color = {0.5f, 0, 0, 1};
    light.blend = PictureBlend::Add;
    Sprite& plate = Stage::add<Sprite>(root, "Plate", {200, 0}, 400, 200);
    plate.atlas = atlas;
    plate.name = "plain";
    plate.color = {0, 0, 0, 1};
    plate.plateAlpha = 0.5f;
    TextureWidget& onIt = Stage::add<TextureWidget>(plate.object(), "On it", {100, 0}, 100, 100);
    onIt.texture = white;
    const Image image = shown(); // a pixel is four units wide
    expectColor(image, 60, 90, {0.75f, 0.25f, 0.25f, 1});
    expectColor(image, 170, 90, {0.125f, 0.125f, 0.125f, 1});
    expectColor(image, 235, 90, {1, 1, 1, 1});
}

TEST_F(Drawn, TypedTextsStayInTheirLines) {
    Object& root = World::make("UI Root");
    root.add<UIRoot>();
    Camera& camera = root.addChild("Camera").add<Camera>();
    camera.orthographic = true;
    camera.nearPlane = -10;
    Label& label = Stage::add<Label>(root, "Text", {}, 1000, 600);
    label.size = 160;
    label.text = "Who [FF0000]is[-] sneezing";
    auto inkBelow = [&](int from, int to) { // returns the number of bright pixels in these rows
        World::run(6);
        const Image image = shown();
        int count = 0;
        for (int y = from; y < to; y++)
            for (int x = 0; x < image.width; x++) count += image.color(x, y).r > 0.5f;
        return count;
    };
    const int upper = inkBelow(0, 90), lower = inkBelow(90, 180);
    label.typed = 6; // the characters of the first line
    EXPECT_EQ(inkBelow(0, 90), upper);
    EXPECT_EQ(inkBelow(90, 180), 0);
    label.typed = 9;
    const int some = inkBelow(90, 180);
    EXPECT_TRUE(some > 0 && some < lower);
    label.typed = 0;
    EXPECT_EQ(inkBelow(0, 180), 0);
}

} // namespace
