/*
 * Checks what interrupts a screen: questions and notices, boxes for texts and choices, hints, and
 * the stack of open panels. A test opens a box, lets frames pass, and presses a button by message,
 * key or touch; the answer then arrives in a callback or a task. The static MessageBox::waitCount
 * tells how many message boxes still wait. A message box ignores keys and touches for a moment
 * after it has opened, so tests that use them run some frames first.
 */
#include <optional>

#include "client/ui/BackBtnComponent.h"
#include "client/ui/InputBoxScript.h"
#include "client/ui/LoadingProgressScript.h"
#include "client/ui/MessageBox.h"
#include "client/ui/PopupFilterScript.h"
#include "client/ui/TooltipBox.h"
#include "client/ui/UILoadManager.h"
#include "engine/core/Template.h"
#include "engine/sound/Sound.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/TextInput.h"
#include "engine/widgets/Toggle.h"
#include "engine/widgets/Touches.h"
#include "tests/client/ui/GameStage.h"

using namespace game;

namespace {

struct Boxes : GameStage {
    // Sends the click straight to the button, so neither its place nor the pause after opening
    // matters. The box must be open, since the result of the search is used unchecked.
    void press(std::string_view button) { findObject("MessagePopup")->find(button)->send("OnClick"); }
};

struct Counter : Component {
    int clicks = 0;
    void OnClick() { clicks++; }
};
REGISTER(Counter, Component) { OPERATIONS(OnClick); }

// The names are collected in one static text, so it also shows the order in which several
// listeners were told. Tests have to empty it between their checks.
struct TestListener : Component {
    static inline std::string heard;
    void OnTopAgain() { heard += object().name() + " "; }
};
REGISTER(TestListener, Component) { OPERATIONS(OnTopAgain); }

} // namespace

TEST_F(Boxes, ReturnWhichButtonWasPressed) {
    SoundCapture sounds;
    std::vector<bool> answers;
    // No argument is given for {0}, so the text must appear unchanged. The callback hears true for
    // the button "Retry" and false for "Quit".
    MessageBox::ShowYesNo("Sell {0}?", [&](bool yes) { answers.push_back(yes); }, "Text_Yes", "Text_No");
    frame();
    EXPECT_EQ(findObject("MessagePopup")->find("Message")->component<Label>()->text, "Sell {0}?");
    EXPECT_EQ(MessageBox::waitCount, 1);
    press("Retry");
    press("Quit"); // ignored: the box has its answer
    frame();
    EXPECT_EQ(answers, std::vector<bool>{true});

    // This box shows just the button "Quit", so its callback hears false although the player has
    // agreed to everything there was.
    MessageBox::ShowOk("Done", [&](bool yes) { answers.push_back(yes); });
    frame();
    EXPECT_FALSE(findObject("MessagePopup")->find("Retry")->isShown());
    press("Quit");
    frame();
    EXPECT_EQ(answers, (std::vector<bool>{true, false}));
    EXPECT_EQ(MessageBox::waitCount, 0);
    EXPECT_EQ(findObject("MessagePopup"), nullptr);
}

// A second question can follow in the same place. A double click on the first one must not answer the second.
TEST_F(Boxes, ADoubleClickAnswersOneQuestion) {
    std::vector<bool> answers;
    // The callback of Show() hears true for a refusal, the reverse of ShowYesNo(). "Quit" is the
    // button that agrees here, so a tap on it adds true to the answers.
    auto ask = [&] { MessageBox::Show({.text = "Go on?"}, [&](bool refused) { answers.push_back(!refused); }); };
    MessageBox::Show({.text = "Go on?"}, [&](bool refused) {
        answers.push_back(!refused);
        ask();
    });
    // Lets the pause after opening pass, so that the first tap below counts.
    World::run(40);
    const Vector2 button = Touches::screenRect(*findObject("MessagePopup")->find("Quit")->component<Widget>()).centre();
    // Four taps, six frames apart. The first answers the question and opens the next one in the
    // same place; the other three fall into the pause of that second box and must be lost.
    for (int click = 0; click < 4; click++) {
        Input::tap(button);
        World::run(6);
    }
    EXPECT_EQ(answers, std::vector{true});
    World::run(30);
    Input::tap(button); // counts, since the second question has been open for a moment
    World::run(3);
    EXPECT_EQ(answers, (std::vector{true, true}));
}

static Task<> fail(bool tells) {
    // Must be made before anything is told, since its Tell() stays silent if a notice has been
    // shown in the meantime.
    const FailureNotice failure;
    // A question does not count as a notice, so it must not silence `failure`.
    co_await MessageBox::Confirm("Try again?");
    if (tells) co_await MessageBox::Tell("The server says why");
    co_await failure.Tell("It failed");
}

TEST_F(Boxes, AFailureIsToldOnce) {
    BoxScript boxes;
    for (bool tells : {true, false}) {
        World::make("Request").add<Counter>().start(fail(tells));
        for (int i = 0; i < 15; i++) frame();
    }
    // Each run shows two boxes, the question and one notice. So the notices have the indexes 1 and
    // 3, and a fifth box would mean that one failure was told twice.
    ASSERT_EQ(boxes.shown.size(), 4u);
    EXPECT_EQ(boxes.shown[1].text, "The server says why");
    EXPECT_EQ(boxes.shown[3].text, "It failed");
}

TEST_F(Boxes, KeysAnswerTheTopmostNotice) {
    auto pressKey = [](Key key) {
        Input::feedKey(key, true);
        frame();
        Input::feedKey(key, false);
        frame();
    };
    MessageBox::Tell("First");
    // Lies above the first notice, so Enter closes this one and leaves "First" on the screen.
    MessageBox::Tell("Second");
    frame();
    pressKey(Key::Enter); // ignored, since the box has only just opened
    EXPECT_EQ(MessageBox::waitCount, 2);
    World::run(30);
    pressKey(Key::Enter);
    ASSERT_EQ(MessageBox::waitCount, 1);
    EXPECT_EQ(findObject("MessagePopup")->find("Message")->component<Label>()->text, "First");
    pressKey(Key::Back);
    EXPECT_EQ(MessageBox::waitCount, 0);

    MessageBox::Show({.text = "Sell?"});
    World::run(35);
    pressKey(Key::Enter); // Enter only closes notices, and this is a question
    EXPECT_EQ(MessageBox::waitCount, 1);
}

TEST_F(Boxes, TheBackKeyAnswersNoWhereAQuestionHasANo) {
    struct Case {
        BoxText box;
        std::optional<bool> answer; // null: the box stays open
    };
    // The answers are those of Show(), where true is a refusal. For "Delete?" the harmless button
    // is the confirming one, "Text_Cancel", so the key gives false. Between "Text_Retry" and
    // "Text_Quit" neither is a plain no, so the box stays open.
    const Case cases[] = {
        {{.text = "Sell?"}, true},
        {{.text = "Sell?", .confirm = "Text_Yes", .refuse = "Text_No"}, true},
        {{.text = "Delete?", .confirm = "Text_Cancel", .refuse = "Text_Unregister"}, false},
        {{.text = "Failed", .confirm = "Text_Retry", .refuse = "Text_Quit"}, std::nullopt},
    };
    for (auto& [box, expected] : cases) {
        std::optional<bool> answer;
        MessageBox::Show(box, [&](bool given) { answer = given; });
        World::run(35);
        Input::feedKey(Key::Back, true);
        World::run(2);
        Input::feedKey(Key::Back, false);
        World::run(2);
        EXPECT_EQ(answer, expected) << box.text << box.confirm;
    }
}

TEST_F(Boxes, WhoeverDoesNotAnswerHasNotAgreed) {
    auto& asks = root->add<TestListener>();
    // Here true means confirmed. Silence counts as a no in the first two questions. In the third,
    // the cancel stands on the confirming button, so silence must give true, or the player would
    // be unregistered without having asked for it.
    const std::pair<BoxText, bool> cases[] = {
        {{.text = "Sell?", .waitSeconds = 1}, false},
        {{.text = "Join?", .confirm = "Text_Join", .refuse = "Text_Quit", .waitSeconds = 1}, false},
        {{.text = "Delete?", .confirm = "Text_Cancel", .refuse = "Text_Unregister", .waitSeconds = 1}, true},
    };
    for (auto& [box, expected] : cases) {
        std::optional<bool> confirmed;
        // The task needs a component to run on, and the listener does nothing else in this test.
        asks.start(MessageBox::Confirm(box, [&](bool given) { confirmed = given; }));
        // The limit is one second: after 50 frames it has not passed, after 70 it has.
        World::run(50);
        EXPECT_EQ(confirmed, std::nullopt);
        World::run(20);
        EXPECT_EQ(confirmed, expected) << box.text;
    }
}

TEST_F(Boxes, ButtonsOfTheThemePlayOneSound) {
    SoundCapture sounds;
    Object& button = clone(*loadTemplate("theme/Button"), *root);
    tap(button);
    EXPECT_EQ(sounds.count("ui/UI_BtTouch"), 1);
    button.destroy();

    MessageBox::Tell("Done");
    frame();
    // Forgets what was played while the box opened, so that the tap alone is counted. Its button
    // must play a sound of its own in place of the theme's, not both.
    sounds.played.clear();
    tap(*findObject("MessagePopup")->find("Quit"));
    EXPECT_EQ(sounds.played.size(), 1u);
    EXPECT_EQ(sounds.count("ui/UI_OkBtTouch"), 1);
}

TEST_F(Boxes, CountBoxesThatWaitForAnAnswer) {
    MessageBox::Tell("One");
    MessageBox::ShowYesNoWithTimer("Two", {}, 1);
    EXPECT_EQ(MessageBox::waitCount, 2);
    // Runs past the one second of the second box, which then counts as answered. The first has no
    // such limit here and keeps waiting.
    World::run(70);
    EXPECT_EQ(MessageBox::waitCount, 1);
    // The remaining box goes without an answer. The counter is static and outlives the scene, so
    // the box has to take itself off the count.
    World::clearScene();
    frame();
    EXPECT_EQ(MessageBox::waitCount, 0);
}

TEST_F(Boxes, ShowTextsWithoutAnEntryWithKoreanParticles) {
    std::vector<bool> cards;
    // Hears true when a box opens and false when it closes. Two boxes one after the other
    // therefore give true, false, true, false.
    MessageBox::hideCards = [&](bool hidden) { cards.push_back(hidden); };
    Localization::setLanguage("Korean");
    for (bool plain : {false, true}) {
        // The text is no key of the table and is shown as it stands, except for the particle: 검
        // ends in a consonant, so 을 is chosen and not 를. Both values of the last argument must
        // give the same text.
        MessageBox::ShowOk("검(을/를) 팔까요?", {}, {}, 10000, plain);
        frame();
        EXPECT_EQ(findObject("MessagePopup")->find("Message")->component<Label>()->text, "검을 팔까요?");
        press("Quit");
        frame();
    }
    Localization::setLanguage("English");
    EXPECT_EQ(cards, (std::vector<bool>{true, false, true, false}));
}

TEST_F(Boxes, BackKeyClicksTheButtonShownLast) {
    auto button = [&](const char* name) {
        Object& object = root->addChild(name);
        object.add<Button>();
        Counter& counter = object.add<Counter>();
        object.add<BackBtnComponent>();
        return Ref<Counter>(counter);
    };
    auto back = [] {
        Input::feedKey(Key::Back, true);
        frame();
        Input::feedKey(Key::Back, false);
        frame();
    };
    // The second button is shown later, so the key goes to it first.
    auto first = button("First"), second = button("Second");
    MessageBox::Show({.text = "Done?"});
    frame();
    back(); // ignored while a message box is open
    EXPECT_EQ(second->clicks, 0);
    press("Quit");
    frame();
    back();
    back(); // a button responds once while it is shown
    // Of three presses so far, the first went to the message box and the third came too soon after
    // the second. One click remains.
    EXPECT_EQ(second->clicks, 1);
    EXPECT_EQ(first->clicks, 0);
    // With the later button hidden, the key falls to the one shown before it.
    second->object().hide();
    back();
    EXPECT_EQ(first->clicks, 1);

    second->object().show();
    auto& busy = root->addChild("Busy").add<LoadingProgressScript>(); // blocks the button
    back();
    EXPECT_EQ(second->clicks, 1);
    busy.SetDestroy();
    back(); // after being hidden and shown, the button responds again
    EXPECT_EQ(second->clicks, 2);
    EXPECT_EQ(LoadingProgressScript::LoadingCount, 0);
}

TEST_F(Boxes, ShowErrorCodesAsTexts) {
    Localization::merge("KEY,English\nError_ERR_FULL,The inn is full.\nError_Refused,Not now.\n");
    // A code is looked up with "Error_" before it, and a leading "Text_" is dropped, so the first
    // two rows find the same entry. A code without an entry, or an empty answer, falls back to
    // Error_Refused; a plain sentence is shown as it is.
    const std::pair<const char*, const char*> cases[] = {{"ERR_FULL", "The inn is full."},
                                                         {"Text_ERR_FULL", "The inn is full."},
                                                         {"ERR_OTHER", "Not now."},
                                                         {"", "Not now."},
                                                         {"Closed until noon", "Closed until noon"}};
    for (auto& [answer, shown] : cases) {
        MessageBox::Tell(answer);
        frame();
        EXPECT_EQ(findObject("MessagePopup")->component<MessageBox>()->messageLabel->component<Label>()->text, shown);
        press("Quit");
        frame();
    }
}

TEST_F(Boxes, PanelsCloseFromTheTop) {
    auto& panels = UILoadManager::Instance();
    Object &base = root->addChild("Base"), &first = root->addChild("First"), &second = root->addChild("Second");
    panels.OnWorldMapScene({&base});
    panels.Open(first);
    panels.Open(second, true);
    // Opening the same panel twice must not put it on the stack twice: the base, the first and the
    // second make 3.
    panels.Open(second, true);
    EXPECT_EQ(panels.Count(), 3);
    // Close() also takes away what was opened above the panel, while Withdraw() further down
    // removes the one panel and leaves the rest.
    panels.Close(first);
    EXPECT_FALSE(first.isShown());
    EXPECT_FALSE(second.isShown());
    panels.Open(first);
    panels.Open(second);
    panels.Withdraw(first);
    EXPECT_FALSE(first.isShown());
    EXPECT_TRUE(second.isShown());
    panels.Open(first);
    // The base is not closed, so one panel remains on the stack.
    panels.AllClose();
    EXPECT_FALSE(first.isShown());
    EXPECT_TRUE(base.isShown());
    EXPECT_EQ(panels.Count(), 1);
}

// The player reaches a new level while a screen loads. The screen then opens beneath the box with the news, and must
// stay when the box closes.
TEST_F(Boxes, AScreenThatOpensBeneathABoxOutlivesIt) {
    auto& panels = UILoadManager::Instance();
    Object &base = root->addChild("Base"), &box = root->addChild("Box"), &screen = root->addChild("Screen"),
           &sheet = root->addChild("Sheet");
    panels.OnWorldMapScene({&base});
    // Depth decides what lies above, not the order of opening. The screen, at 2, is opened after
    // the box but lies beneath it and must stay; the sheet, opened later at the same depth as the
    // box, closes with it.
    box.add<Panel>().depth = sheet.add<Panel>().depth = 5000;
    screen.add<Panel>().depth = 2;
    panels.Open(box, true);
    panels.Open(screen);
    panels.Open(sheet, true);
    panels.Close(box);
    EXPECT_FALSE(box.isShown() || sheet.isShown());
    EXPECT_TRUE(screen.isShown());
    EXPECT_EQ(panels.OpenPanels(), std::vector<Ref<Object>>{screen});
}

TEST_F(Boxes, PanelsHearThatTheyAreOnTopAgain) {
    auto& panels = UILoadManager::Instance();
    Object &base = root->addChild("Base"), &first = root->addChild("First"), &second = root->addChild("Second"),
           &third = root->addChild("Third"), &map = root->addChild("Map");
    // In the first panel the listener sits on a child, so the message has to reach the parts of a
    // panel too.
    for (Object* each : {&base, &first.addChild("Part"), &second, &third, &map}) each->add<TestListener>();
    panels.OnWorldMapScene({&base});
    panels.view = map;
    for (Object* panel : {&first, &second, &third}) panels.Open(*panel);
    // Reads the names and empties the list in one go, so that each check sees what has happened
    // since the last.
    const auto heard = [] { return std::exchange(TestListener::heard, ""); };
    EXPECT_EQ(heard(), "");
    panels.Withdraw(second);
    EXPECT_EQ(heard(), "") << "it was not on top";
    panels.Close(third);
    EXPECT_EQ(heard(), "Part ");
    panels.Open(second);
    panels.Open(third);
    panels.Close(second);
    EXPECT_EQ(heard(), "Part ") << "the third one has closed too";
    // The base is on top again, and the view, which was not opened as a panel, is told after it.
    panels.AllClose();
    EXPECT_EQ(heard(), "Base Map ");
}

TEST_F(Boxes, ReturnTextsAndChoices) {
    auto& rename = *clone(*loadTemplate("boxes/InputBox"), *root).component<InputBoxScript>();
    std::vector<std::string> heard;
    // The box is hidden after an answer, not destroyed, so the same one can be set up again for
    // the second button.
    for (const char* button : {"Ok", "Close"}) {
        rename.Initialize([&](bool ok) { heard.push_back(ok ? rename.Input->text() : "none"); }, "Text_NickName_Title");
        rename.Input->set("Mira");
        rename.object().find(button)->send("OnClick");
        frame();
        EXPECT_FALSE(rename.object().isShown());
    }
    EXPECT_EQ(heard, (std::vector<std::string>{"Mira", "none"}));

    auto& order = *clone(*loadTemplate("boxes/Choices"), *root).component<PopupFilterScript>();
    std::vector<int> chosen;
    // The number in a toggle's name is the index that the callback hears. It arrives once per
    // round, with the touch on "Ok".
    for (const char* touched : {"2_toggle", "0_toggle", "1_toggle"}) {
        order.Initialize({"Text_HeroSort_ATK", "Text_HeroSort_HP", "Text_HeroSort_DEF"}, 1,
                         [&](int i) { chosen.push_back(i); });
        frame();
        order.object().find(touched)->send("OnClick");
        order.object().find("Ok")->send("OnClick");
        frame();
    }
    EXPECT_EQ(chosen, (std::vector<int>{2, 0, 1}));
}

TEST_F(Boxes, TooltipChoosesTheSideThatFits) {
    using enum TooltipBox::Side;
    // The second column names the bubble that must be visible. The last two rows ask for the left
    // one: at x = 300 it is granted, but at x = 620 it gives way to the right one, which is also
    // chosen freely at x = 500.
    struct {
        Vector2 place;
        const char* bubble;
        TooltipBox::Side wanted = Fitting;
    } rows[] = {{{0, -200}, "Top"},    {{0, 200}, "Bottom"},       {{-500, -200}, "Left"},
                {{500, 200}, "Right"}, {{300, 300}, "Left", Left}, {{620, 300}, "Right", Left}};
    for (auto& [place, bubble, wanted] : rows) {
        auto& hint = *clone(*loadTemplate("TooltipBoxPanel"), *root).component<TooltipBox>();
        hint.Initialize(root->transform().toWorld({place.x, place.y, 0}), "Not yet", 5, false, false, wanted);
        frame();
        // Searches hidden objects as well, since the three bubbles that are not chosen are hidden.
        for (const char* name : {"Top", "Bottom", "Left", "Right"})
            EXPECT_EQ(hint.object().find(name, Hidden::Include)->isShown(), name == std::string(bubble)) << bubble;
        // A touch takes the hint away, so that the next row finds no other.
        tap({0, 0});
        EXPECT_EQ(findObject("TooltipBoxPanel"), nullptr);
    }
}
