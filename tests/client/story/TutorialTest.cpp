/*
 * Plays the tutorial through the events that the game would send, and checks which step is on the
 * screen, what can be touched and when the lesson ends. The fixture sets up a beginner's records
 * and two buttons. Most tests then hand rows of their own to begin(), which also sends the event
 * of the first row; from there send() and taps stand for the player, and wait() lets the tutorial
 * react. The state of a lesson lies in the static members currentTutorials and tutorial_offset of
 * TutorialScript, where the tests read how far it has come. Some tests send an event without rows
 * of their own, so that the tutorial has to find its steps itself.
 */
#include "client/data/GameDataTable.h"
#include "client/data/Story.h"
#include "client/model/Tutorial.h"
#include "client/records/CharacterInformation.h"
#include "client/records/LobbyRecords.h"
#include "client/records/NewItemInformation.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/settings/StoredKeys.h"
#include "client/story/tutorial/TutorialDragTarget.h"
#include "client/story/tutorial/TutorialFingerContainerScript.h"
#include "client/story/tutorial/TutorialGuideMaker.h"
#include "client/story/tutorial/TutorialScript.h"
#include "client/story/tutorial/TutorialUI.h"
#include "engine/base/Text.h"
#include "engine/draw/Camera.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/Set.h"
#include "tests/client/emulation/RealScreen.h"

using namespace game;

namespace {

// A beginner in front of a screen with two buttons. Tests make their own tutorial steps.
struct TutorialTest : RealScreen {
    TutorialTest() {
        Lessons::areOn = true;
        // The layouts made by around() name their buttons by a path that begins with this name.
        root->setName("UI Root");
        player.bTutorialEnd = false;
        // No stage is known, and so none is won, until a test says so with setStage().
        player.worldInfos.clear();
        for (const char* name : {"First", "Second"}) {
            Object& made = root->addChild(name);
            made.add<Widget>().width = 200;
            made.component<Widget>()->height = 80;
            made.add<Button>();
            // The centres lie 400 apart and each button is 200 wide, so a box around one leaves
            // the other outside.
            made.transform().setLocalPosition({name[0] == 'F' ? -200.0f : 200.0f, -250, 0});
        }
        wait(0.1);
    }

    // Replaces the entry of this one stage. Other stages of the same act keep what an earlier call
    // has set.
    void setStage(int act, int stage, bool isWon) {
        auto progress = make<StageInfo>();
        progress->clear = isWon;
        auto& known = player.worldInfos[UserDataManager::GetActKey(WORLD_TYPE::DUNGEON, act, DUNGEON_DIFFICULTY::EASY)];
        // The lookup above leaves an empty pointer for an act that is not known yet.
        if (!known) known = make<ActInfo>();
        known->stageInfos.set(std::to_string(stage), progress);
    }
    // Replaces the whole roster. The heroes are stored by id, not by vnum, so the same vnum can
    // occur twice: the list {803500, 803500} gives two heroes with the ids 1 and 2.
    void own(std::vector<int> heroes) {
        player.charInfo->clear();
        for (int vnum : heroes) {
            auto hero = make<CharacterInformation>();
            hero->id = static_cast<int64_t>(player.charInfo->size()) + 1;
            hero->vnum = vnum;
            player.charInfo->set(hero->id, hero);
        }
    }

    // Returns a tutorial step that begins with this event.
    static Row<TutorialData> step(const std::string& event, const std::string& layout = "",
                                  const char* touch = "zone") {
        auto row = make<TutorialData>();
        row->TriggerEvent = event;
        row->ScreenData = layout;
        row->TouchType = touch;
        // With words for the guide, a step has something to show even without a layout. Tests of
        // silent steps empty this text again.
        row->Description_Nimue = "Text_Tutor_Company";
        row->NimueType = "LEFT";
        return row;
    }
    // Writes a layout as the rows hold it, with ' for the quotes and | for the commas. The path
    // ends with a slash there: around("UI Root/First") names 'UI Root/First/'.
    static std::string around(const std::string& path) {
        return "{'bShowRoundedBox':true|'fingerContainerSX':1|'fingerContainerSY':1|'fingerContainerSZ':1|"
               "'fingerSpeechType':'UP'|'roundBoxParentPath':'" +
               path + "/'}";
    }
    // The offset is static and keeps its value from an earlier lesson, so it must go back to 0
    // before the event is sent. Once the first step is shown it is 1, since it counts the step
    // that is waited for, not the one on the screen. The list must not be empty.
    void begin(Rows<TutorialData> steps) {
        TutorialScript::currentTutorials = steps;
        TutorialScript::tutorial_offset = 0;
        send(steps.front()->TriggerEvent);
    }
    // The wait gives the step time to appear. Tests that must look at the frames in between call
    // SendTutorialMessage() themselves.
    static void send(const std::string& event) {
        Tutorial::SendTutorialMessage(event);
        wait(0.6);
    }
    // Uses the pointer unchecked. Tests that ask whether the overlay is gone look for the object
    // "Tutorial" instead.
    static TutorialScript& lesson() { return *TutorialScript::Overlay(); }
    // Finds what a touch at the middle of this button would reach, without touching it. The result
    // is the button itself if nothing lies over it, and something else while the tutorial holds
    // the touch back.
    Object* touchedAt(const char* name) {
        return Touches::at(Touches::screenRect(*root->find(name)->component<Widget>()).centre());
    }
};

} // namespace

TEST_F(TutorialTest, GroupsBeginInTheirHour) {
    // Starts afresh for each case. If the worlds were kept, the stage won at the end of one row
    // would still be known in the next.
    const auto setStart = [this](std::vector<int> heroes, int act, int stage) {
        player.userinfo->level = 1;
        player.userinfo->exp = 0;
        player.worldInfos.clear();
        own(heroes);
        setStage(act, stage, false);
    };
    // Each row holds a group of steps with the roster and the stage at which it is due. The loop
    // asks twice, first with the stage open and then with the stage won, and the second answer
    // must be no.
    const struct {
        const char* group;
        std::vector<int> heroes;
        int act, stage;
    } hours[] = {{"Tutor_1", {1100, 3100}, 1, 1},
                 {"Tutor_1_2", {1100, 3100}, 1, 1},
                 {"Tutor_3", {1100, 3100, 11100, 802400, 803500, 803500}, 1, 3},
                 {"Tutor_4", {1100, 3100, 11100, 802400, 803500, 803500}, 1, 3},
                 {"Tutor_02", {1100}, 1, 5}};
    for (auto& [group, heroes, act, stage] : hours) {
        setStart(heroes, act, stage);
        EXPECT_TRUE(TutorialScript::CheckCondition(group)) << group;
        setStage(act, stage, true);
        EXPECT_FALSE(TutorialScript::CheckCondition(group)) << group << " after the stage";
    }
    // Seven heroes instead of six, while stage 3 is open again. Thus the roster alone makes the
    // difference to the row above.
    setStart({1100, 3100, 11100, 802400, 803500, 803500, 1200}, 1, 3);
    EXPECT_FALSE(TutorialScript::CheckCondition("Tutor_3")) << "with one hero more";
    EXPECT_FALSE(TutorialScript::CheckCondition("Tutor_99"));

    // The two groups below are tested for a player who has no party for the defence of the arena.
    player.partyInfo->remove(PARTY_TYPE::ARENA_DEFENCE);
    setStart({1100}, 3, 1);
    for (const char* group : {"Tutor_7", "Tutor_8"}) EXPECT_TRUE(TutorialScript::CheckCondition(group)) << group;
    // Tutor_8 outlives its stage, unlike the groups in the table above. The stored flag two lines
    // further down is what ends it here.
    setStage(3, 1, true);
    EXPECT_TRUE(TutorialScript::CheckCondition("Tutor_8")) << "he looks at the arena only now";
    PlayerPrefsScript::SetInt("FORCE_STOP_ARENA_TUTORIAL", 1);
    EXPECT_FALSE(TutorialScript::CheckCondition("Tutor_8"));

    setStart({1100}, 1, 6);
    // Tutor_5 is due as long as no hero wears an item, that is, while each equip_char_id is 0. The
    // expected answer is worked out from the player's items, so the test does not depend on which
    // items he starts with.
    EXPECT_EQ(TutorialScript::CheckCondition("Tutor_5"),
              std::ranges::none_of(*player.ITEMS(), [](auto& item) { return item.second->equip_char_id != 0; }));
}

// Between two steps, the player can do by himself what the tutorial is about to ask for.
TEST_F(TutorialTest, EndsWhenItHasNothingToShowAnyMore) {
    player.userinfo->level = 1;
    player.userinfo->exp = 0;
    player.worldInfos.clear();
    setStage(1, 1, false);
    // A reference into the player's record, so that an assignment changes the number which the
    // tutorial reads. The record itself must not be replaced while this is in use.
    int& invitations = player.userSummonResourceInformation->normal_scroll;
    const auto isHeld = [] { return !TutorialScript::currentTutorials.empty(); };
    // Does not call begin(). Two heroes and one scroll are the state in which the lobby's event
    // starts a lesson, and the second event leads it to just before the shop opens.
    const auto beginInvitation = [&] {
        own({1100, 3100});
        invitations = 1;
        send("EVENT_LOBBY");
        send("EVENT_SHOP_SUBMENU_OPEN");
        EXPECT_TRUE(isHeld());
    };
    beginInvitation();
    invitations = 0; // the invitation has been used
    // Without a scroll the next step has nothing to ask for. The lesson must let go of its rows
    // and take its overlay away, or the player would be held for nothing.
    send("EVENT_SHOP_OPEN");
    EXPECT_FALSE(isHeld());
    EXPECT_FALSE(findObject("Tutorial"));

    beginInvitation();
    for (const char* event : {"EVENT_SHOP_OPEN", "EVENT_SUMMON_POPUP_OPEN", "EVENT_SUMMON_POPUP_OK"}) send(event);
    // The scrolls are at 0 again, but this time a third hero has arrived in the course of the
    // lesson. So it must go on to its closing words and not break off as above.
    own({1100, 3100, 11100});
    invitations = 0;
    send("EVENT_SUMMON_HERO_BACK");
    EXPECT_EQ(lesson().ShownStep()->Description_Nimue, "Text_Tutor_Company") << "she has had it done, and leads home";
}

TEST_F(TutorialTest, LeavesOutWhatThePlayerHasLearntMeanwhile) {
    for (const bool hasLearnt : {false, true}) {
        // This row shows nothing itself, since it has neither words nor a layout. It asks whether
        // TARGET has been seen. If not, AutoNext leads on to the third row, which has no event to
        // wait for; if so, the whole lesson is dropped.
        const auto test = make<TutorialData>(*step("EVENT_SOUL"));
        test->Behavior = "UNLESS_SAW";
        test->BehaviorValue = "TARGET";
        test->Description_Nimue = "";
        test->AutoNext = true;
        PlayerPrefsScript::SetInt(StoredKeys::Saw("TARGET"), 0);
        begin({step("EVENT_PARTY"), test, step(""), step("EVENT_PROP")});
        // Set after begin(), so that the player learns it while the lesson is already running.
        PlayerPrefsScript::SetInt(StoredKeys::Saw("TARGET"), hasLearnt);
        send("EVENT_SOUL");
        EXPECT_EQ(TutorialScript::currentTutorials.empty(), hasLearnt);
        EXPECT_EQ(findObject("Tutorial") != nullptr, !hasLearnt);
    }
}

TEST_F(TutorialTest, AHandThatLeadsNowhereGivesUp) {
    // The second step points at a button that does not exist. The loop plays a player who follows
    // the first hand each time he is led back to it.
    begin({step("EVENT_PARTY", around("UI Root/First")), step("EVENT_SOUL", around("UI Root/Missing")),
           step("EVENT_PROP")});
    // The limit of 20 merely stops a lesson that would go on for ever. The check below is
    // stricter: at most 5 rounds of 5.6 seconds, so the tutorial has to give up within 28 seconds.
    int shown = 0;
    for (; shown < 20 && !TutorialScript::currentTutorials.empty(); shown++) {
        send("EVENT_SOUL"); // as if the player had touched the button "First"
        wait(5);
    }
    EXPECT_LT(shown, 6);
    EXPECT_EQ(touchedAt("Second"), root->find("Second"));
}

TEST_F(TutorialTest, AStepWaitsForItsEvent) {
    // The first event is written in lower case, and the step begins all the same.
    begin({step("event_party"), step("EVENT_SOUL"), step("EVENT_PROP")});
    EXPECT_EQ(TutorialScript::tutorial_offset, 1);
    // Row 1 is the one that waits, and this event belongs to row 2. If it counted, the player
    // would skip a step that he has not seen.
    send("EVENT_PROP"); // the event of a later step
    EXPECT_EQ(TutorialScript::tutorial_offset, 1);
    send("EVENT_SOUL");
    EXPECT_EQ(TutorialScript::tutorial_offset, 2);
    EXPECT_FALSE(TutorialScript::currentTutorials.empty());
    send("EVENT_PROP");
    EXPECT_TRUE(TutorialScript::currentTutorials.empty()) << "while its last step is on the screen";
}

TEST_F(TutorialTest, ATouchLeadsOnWithoutAnEvent) {
    // With the type "touch", a tap does the work of the event. The first tap brings up the last
    // step, so the rows are already let go while the overlay is still shown; the second tap closes
    // the overlay.
    begin({step("EVENT_PARTY", "", "touch"), step("EVENT_SOUL", "", "touch")});
    wait(1); // the tutorial ignores earlier touches
    Input::tap({640, 360});
    wait(0.5);
    EXPECT_TRUE(TutorialScript::currentTutorials.empty());
    EXPECT_TRUE(lesson().OnOffContainer->isShown());
    wait(1);
    Input::tap({640, 360});
    wait(0.5);
    EXPECT_FALSE(lesson().OnOffContainer->isShown());
}

TEST_F(TutorialTest, OnlyTheShownButtonCanBePressed) {
    // The box lets a touch through at the button it surrounds and holds it back elsewhere.
    begin({step("EVENT_PARTY", around("UI Root/First")), step("EVENT_SOUL")});
    EXPECT_EQ(touchedAt("First"), root->find("First"));
    EXPECT_NE(touchedAt("Second"), root->find("Second"));
    EXPECT_TRUE(Tutorial::IsPlayingTutorial());

    // Another screen opens over the tutorial, and closes again.
    Object& cover = root->addChild("Cover");
    // This depth lies above the tutorial, and the sheet takes the touches itself. So the check
    // after one second tells which of the two is on top.
    cover.add<Panel>().depth = 5000;
    Widget& sheet = cover.addChild("Sheet").add<Widget>();
    sheet.width = 1280, sheet.height = 720, sheet.touchable = true;
    wait(1);
    EXPECT_EQ(touchedAt("Second"), &sheet.object()) << "the box covers the other screen";
    EXPECT_FALSE(lesson().OnOffContainer->isShown());
    // The lesson lets go in two stages. After one second its overlay is hidden, and after five
    // more it no longer counts as playing, so that the back key works in the other screen. The
    // step is kept and returns once the cover is gone.
    wait(5);
    EXPECT_FALSE(Tutorial::IsPlayingTutorial()) << "the back key is blocked";
    cover.destroy();
    wait(0.2);
    EXPECT_TRUE(lesson().OnOffContainer->isShown());
    EXPECT_TRUE(Tutorial::IsPlayingTutorial());
}

TEST_F(TutorialTest, TheGuideDoesNotTalkIntoAMessage) {
    Object& message = root->addChild("Message");
    message.add<Panel>().depth = 5000;
    Widget& sheet = message.addChild("Sheet").add<Widget>();
    sheet.width = 1280, sheet.height = 720, sheet.touchable = true;
    World::run(3);
    // Started by hand, because begin() would let 0.6 seconds pass unseen. The loop looks at each
    // of 60 frames, since even one frame of the guide over the message would be wrong.
    TutorialScript::currentTutorials = {step("EVENT_PARTY", around("UI Root/First")), step("EVENT_SOUL")};
    Tutorial::SendTutorialMessage("EVENT_PARTY");
    for (int frame = 0; frame < 60; frame++) {
        World::frame(1.0 / 60);
        ASSERT_FALSE(lesson().NimueCamera->isActive()) << "frame " << frame;
    }
    message.destroy();
    wait(0.2);
    EXPECT_TRUE(lesson().NimueCamera->isActive());
}

TEST_F(TutorialTest, AHandWithoutABoxLeavesTheScreenFree) {
    // Cuts the flag for the box out of the layout. The finger still points at the first button,
    // but touches beside it are no longer held back.
    begin({step("EVENT_PARTY", replaced(around("UI Root/First"), "'bShowRoundedBox':true|", "")), step("EVENT_SOUL")});
    EXPECT_TRUE(lesson().oldFingerContainer->isActive());
    EXPECT_EQ(touchedAt("First"), root->find("First"));
    EXPECT_EQ(touchedAt("Second"), root->find("Second"));
}

TEST_F(TutorialTest, WaitsForAScreenThatOpensLate) {
    // The button does not exist yet. Until it does, the tutorial must not block the screen, since
    // the player may need another button to get there.
    begin({step("EVENT_PARTY", around("UI Root/Late")), step("EVENT_SOUL")});
    EXPECT_EQ(touchedAt("Second"), root->find("Second"));
    Object& late = root->addChild("Late");
    late.add<Widget>().width = 300;
    late.component<Widget>()->height = 60;
    wait(0.2);
    const auto* finger = lesson().oldFingerContainer->component<TutorialFingerContainerScript>();
    EXPECT_EQ(lesson().oldFingerContainer->parent(), &late);
    // The layout gives no size for the box, so the box takes that of the button, 300 by 60.
    EXPECT_EQ(finger->roundedBox->width, 300);
    EXPECT_EQ(finger->roundedBox->height, 60);
    EXPECT_NE(touchedAt("Second"), root->find("Second"));

    // The finger hangs below this button at this moment, so the tutorial has to cope with losing
    // the parent of its own container.
    late.destroy();
    wait(0.2);
    EXPECT_EQ(touchedAt("Second"), root->find("Second"));
}

TEST_F(TutorialTest, ReturnsToTheLastButtonWhenAScreenWasClosed) {
    Object& late = root->addChild("Late");
    late.add<Widget>().width = 300;
    late.component<Widget>()->height = 60;
    begin(
        {step("EVENT_PARTY", around("UI Root/First")), step("EVENT_SOUL", around("UI Root/Late")), step("EVENT_PROP")});
    send("EVENT_SOUL");
    EXPECT_EQ(lesson().oldFingerContainer->parent(), &late);
    // The button of the second step is hidden, not destroyed. The hand must go back to the first
    // button, and the same event must lead to the second step once more when the button is shown
    // again.
    late.hide();
    wait(5);
    EXPECT_EQ(lesson().oldFingerContainer->parent(), root->find("First"));
    late.show();
    send("EVENT_SOUL");
    EXPECT_EQ(lesson().oldFingerContainer->parent(), &late);
}

// If the button of a step stays hidden, the tutorial goes back to its first step. An event in the same frame must still
// lead on to the next step.
TEST_F(TutorialTest, AnEventComesBeforeTheWayBack) {
    Object& late = root->addChild("Late");
    late.add<Widget>();
    begin({step("EVENT_PARTY", around("UI Root/First")), step("EVENT_SOUL", around("UI Root/Late")),
           step("EVENT_PROP", around("UI Root/Second")), step("EVENT_ARENA")});
    send("EVENT_SOUL");
    late.hide();
    // Stops in the very frame in which the offset leaves 2, before the tutorial can do more about
    // its way back. The 600 frames, 10 seconds, just bound the loop.
    for (int frame = 0; frame < 600 && TutorialScript::tutorial_offset == 2; frame++) World::frame(1.0 / 60);
    EXPECT_EQ(TutorialScript::tutorial_offset, 0);
    // The offset is 0 by now, but this is the event of row 2, which was waited for until a moment
    // ago. It must still bring up that row, with its hand at the second button.
    send("EVENT_PROP");
    EXPECT_EQ(lesson().oldFingerContainer->parent(), root->find("Second"));
}

TEST_F(TutorialTest, TheLastStepEndsWithItsScreen) {
    Object* first = root->find("First");
    // With a single row, no event is left to wait for once the step is shown. The hand therefore
    // ends when its button is hidden, and showing the button again must not bring it back.
    begin({step("EVENT_PARTY", around("UI Root/First"))});
    EXPECT_EQ(lesson().oldFingerContainer->parent(), first);
    first->hide();
    wait(5);
    first->show();
    wait(1);
    EXPECT_FALSE(lesson().oldFingerContainer);
    EXPECT_EQ(touchedAt("Second"), root->find("Second"));
}

TEST_F(TutorialTest, ABannerAloneStaysUntilItsEvent) {
    // Works on a copy without the guide's words. The banner gives the player nothing to touch, so
    // it has to stay until its event arrives.
    const auto words = make<TutorialData>(*step("EVENT_PARTY"));
    words->Description_Nimue = "";
    words->Description_Banner = "Text_Tutor_Fight_Face";
    begin({words, step("EVENT_SOUL")});
    wait(8);
    EXPECT_TRUE(lesson().BannerLabel->isActive());
    EXPECT_TRUE(Tutorial::IsPlayingTutorial());
    send("EVENT_SOUL");
    EXPECT_FALSE(lesson().BannerLabel->isActive());

    begin({words, step("EVENT_SOUL")});
    // The event does not come this time. After 30 seconds the lesson must no longer hold the
    // player.
    wait(30);
    EXPECT_FALSE(Tutorial::IsPlayingTutorial()) << "the player cannot find it";
}

TEST_F(TutorialTest, WhoWantsSomethingElseMayGo) {
    begin({step("EVENT_PARTY", around("UI Root/First")), step("EVENT_SOUL")});
    const Vector2 elsewhere = Touches::screenRect(*root->find("Second")->component<Widget>()).centre();
    // The check stands before each tap. So the lesson still holds after three touches beside the
    // box, and ends with the fourth.
    for (int touch = 0; touch < 4; touch++) {
        EXPECT_TRUE(Tutorial::IsPlayingTutorial());
        Input::tap(elsewhere);
        wait(0.2);
    }
    EXPECT_FALSE(Tutorial::IsPlayingTutorial());
    EXPECT_EQ(touchedAt("Second"), root->find("Second"));
}

TEST_F(TutorialTest, AButtonThatRefusesHoldsNobody) {
    begin({step("EVENT_PARTY", around("UI Root/First")), step("EVENT_SOUL")});
    // The taps do reach the button, but no event follows, as if it had refused. Seven taps change
    // nothing and the eighth ends the lesson, whereas four are enough beside the box.
    for (int touch = 0; touch < 8; touch++) {
        EXPECT_TRUE(Tutorial::IsPlayingTutorial());
        tap(*root->find("First"));
        wait(0.2);
    }
    EXPECT_FALSE(Tutorial::IsPlayingTutorial());
    EXPECT_EQ(touchedAt("Second"), root->find("Second"));
}

TEST_F(TutorialTest, AnUnreadableLayoutDoesNotHoldTheGameUp) {
    // The layout breaks off within its first key. The step still counts as shown, so the offset is
    // 1 and the next event leads on.
    begin({step("EVENT_PARTY", "{'bShow"), step("EVENT_SOUL")});
    EXPECT_EQ(TutorialScript::tutorial_offset, 1);
    EXPECT_EQ(device.complaints(), "[TutorialScript]Step 0 has no readable RoundBoxData") << "once, not in each frame";
    send("EVENT_SOUL");
    EXPECT_TRUE(TutorialScript::currentTutorials.empty());
}

TEST_F(TutorialTest, CopiesALayoutForTheTable) {
    begin({step("EVENT_PARTY",
                "{'bShowRoundedBox':true|'fingerContainerX':12|'fingerContainerSX':1|'fingerContainerSY':1|"
                "'fingerContainerSZ':1|'roundBoxX':5|'roundBoxWidth':90|'roundBoxHeight':40|"
                "'fingerSpeechType':'BOT_LEFT'|'roundBoxParentPath':'UI Root/First/'}"),
           step("EVENT_SOUL")});
    // The copy goes back in as the layout of a new step and must yield the same text again. The
    // numbers 12, 5, 90 and 40 all differ, so that a mix-up of two fields would show.
    const std::string copied = lesson().CopyTutorialStats();
    begin({step("EVENT_PARTY", copied), step("EVENT_SOUL")});
    EXPECT_EQ(lesson().CopyTutorialStats(), copied);
    // Compared with the values written above, because a field that is lost in both copies would
    // not make the two texts differ.
    EXPECT_EQ(lesson().screenInfo.roundBoxWidth, 90);
    EXPECT_EQ(lesson().screenInfo.fingerSpeechType, "BOT_LEFT");
}

TEST_F(TutorialTest, ADungeonIsExplainedOnce) {
    EXPECT_TRUE(TutorialScript::CheckCondition("Tutor_9"));
    // No rows are set here; the event alone brings up the explanation. Showing it stores SAW_SOUL,
    // and from then on the group is refused.
    send("EVENT_SOUL");
    EXPECT_TRUE(lesson().NimueCamera->isActive());
    EXPECT_FALSE(TutorialScript::CheckCondition("Tutor_9"));
    EXPECT_EQ(PlayerPrefsScript::GetInt("SAW_SOUL"), 1);
}

TEST_F(TutorialTest, StepsActOnThePlayer) {
    auto only = make<TutorialData>(*step("EVENT_PARTY", "", "touch"));
    // AutoNext wins over the type "touch" and over the words: the step passes at once and leaves
    // nothing on the screen.
    only->AutoNext = true;
    begin({only});
    EXPECT_FALSE(lesson().OnOffContainer->isShown());
    EXPECT_FALSE(lesson().NimueCamera->object().isShown());

    // Behaviour and value are given in lower case, but the key that is stored is in capitals.
    lesson().DoBehavior("saw", "exam");
    EXPECT_EQ(PlayerPrefsScript::GetInt("SAW_EXAM"), 1);
    int& scrolls = player.userSummonResourceInformation->rare_scroll;
    // The scroll is a gift for a player who has none: 0 becomes 1, but 5 stays 5.
    for (auto [before, after] : {std::pair(0, 1), {5, 5}}) {
        scrolls = before;
        lesson().DoBehavior("FAKE_RARE_SCOLL", "");
        EXPECT_EQ(scrolls, after);
    }
    lesson().OpenClip("elements");
    EXPECT_TRUE(lesson().TutorialClipContainer->find("Elements")->isShown());
    EXPECT_TRUE(lesson().TutorialClipContainer->find("BG")->isShown());
}

TEST_F(TutorialTest, LogoutAndArenaEndALesson) {
    begin({step("EVENT_PARTY"), step("EVENT_SOUL")});
    TutorialScript::ResetTutorial();
    EXPECT_FALSE(Tutorial::IsPlayingTutorial());
    begin({step("EVENT_PARTY"), step("EVENT_SOUL")});
    // Ends the lesson as above, and also stores the flag that keeps Tutor_8 from starting again.
    TutorialScript::ForceStopArenaTutorial();
    wait(0.1);
    EXPECT_FALSE(findObject("Tutorial"));
    EXPECT_EQ(PlayerPrefsScript::GetInt("FORCE_STOP_ARENA_TUTORIAL"), 1);
}

TEST_F(TutorialTest, MarksWhatABeginnerShouldPress) {
    auto& mark = root->addChild("Mark").add<TutorialGuideMaker>();
    using enum TutorialGuideMaker::CONDITION;
    // Uses one mark for all conditions. A mark that finds itself out of place sets ForcedDisable,
    // so this must be cleared before Initialize() decides anew.
    const auto isShown = [&](TutorialGuideMaker::CONDITION condition) {
        mark.Condition = condition;
        mark.ForcedDisable = false;
        mark.Initialize();
        return mark.object().isShown();
    };
    // The mark for the adventure needs the third hero, and lasts until stage 4 of act 1 is won.
    // With that victory the mark for the way to the lobby takes over.
    own({1100, 3100});
    EXPECT_FALSE(isShown(ADVENTURE));
    own({1100, 3100, 11100});
    EXPECT_TRUE(isShown(ADVENTURE));
    setStage(1, 4, false);
    EXPECT_TRUE(isShown(ADVENTURE));
    EXPECT_FALSE(isShown(RESULT_TOLOBBY));
    setStage(1, 4, true);
    EXPECT_FALSE(isShown(ADVENTURE));
    EXPECT_TRUE(mark.ForcedDisable);
    EXPECT_TRUE(isShown(RESULT_TOLOBBY));
    // Called directly, without the reset in isShown(). The mark was shown a moment ago, and a
    // repeated call must hide it.
    mark.Initialize();
    EXPECT_FALSE(mark.object().isShown()) << "a second time";

    player.userinfo->level = 5;
    player.userSummonResourceInformation = make<SummonResourceInformation>();
    player.userSummonResourceInformation->rare_scroll = 1;
    player.bTutorialEnd = true;
    PlayerPrefsScript::SetInt("Tutor_Basic", 1);
    EXPECT_TRUE(isShown(SUMMON_SHOP));
    // Without a scroll there is nothing to summon with. The mark disappears, and Tutor_Basic, set
    // to 1 above, goes back to 0.
    player.userSummonResourceInformation->rare_scroll = 0;
    EXPECT_FALSE(isShown(SUMMON_SHOP));
    EXPECT_EQ(PlayerPrefsScript::GetInt("Tutor_Basic"), 0);
}

TEST_F(TutorialTest, AHandShowsHowToDrag) {
    Object& eye = World::make("Eye");
    eye.setTag("MainCamera");
    eye.add<Camera>().transform().setPosition({0, 0, -10});
    Object& from = World::make("From");
    Object& to = World::make("To");
    to.transform().setPosition({3, 0, 4});
    Object& hint = World::make("Hint");
    auto& drag = hint.add<TutorialDragTarget>();
    drag.dragHandPanel = hint.addChild("Hand").add<Panel>();
    drag.Initialize(from, to);
    World::frame(0.1);
    // From (0, 0, 0) to (3, 0, 4) the distance is the root of 9 + 16, which is 5. The hint is
    // stretched by this length along z.
    EXPECT_NEAR(hint.transform().localScale().z, 5, 1e-4);
    Object& hand = drag.dragHandPanel->object();
    // The hand has moved from the hint to the root of the screen. Its goal lies to the right, at x
    // = 3, so its own x must grow.
    EXPECT_EQ(hand.parent(), root);
    const float begin = hand.transform().position().x;
    for (int frame = 0; frame < 5; frame++) World::frame(0.1);
    EXPECT_GT(hand.transform().position().x, begin);
    EXPECT_EQ(drag.dragHandPanel->alpha(), 1);
    for (int frame = 0; frame < 6; frame++) World::frame(0.1);
    EXPECT_EQ(drag.dragHandPanel->alpha(), 1) << "it rests at the goal";

    // Start and goal are the same object, so their distance would be 0. The two points are set 3
    // apart instead, which leaves a way to show.
    drag.Initialize(from, from);
    EXPECT_NEAR(distance(drag.sourcePos, drag.targetPos), 3, 1e-4);
    // The hand now hangs below the root, so it would not disappear together with the hint.
    // SetDestroy has to remove it, and this reference turns null when that has happened.
    const Ref<Object> left = hand;
    hint.send("SetDestroy");
    World::frame(0.1);
    EXPECT_FALSE(left);
}

TEST_F(TutorialTest, TheElementsAreExplainedOnTwoPages) {
    setStage(1, 8, false);
    own({1100, 3100, 11100, 28500, 31300, 73200}); // one hero more than the party has places
    send("EVENT_PARTY");
    const Ref<Object> clip = lesson().TutorialClipContainer->find("Elements");
    Object &circle = *clip->find("Circle"), &pair = *clip->find("Pair");
    EXPECT_TRUE(circle.isActive());
    // A page ignores touches just after it has opened, so each tap that should count comes after a
    // wait of one second.
    wait(1);
    tap(circle);
    EXPECT_TRUE(pair.isActive());
    EXPECT_FALSE(circle.isActive());
    Input::tap({100, 300}); // ignored, since this page has only just opened
    wait(1);
    ASSERT_TRUE(pair.isActive());
    tap(pair);
    wait(0.1);
    EXPECT_FALSE(findObject("Tutorial"));
}

// A touch on the guide's speech bubble counts even while it fades in. A touch beside the bubble was meant for the game.
TEST_F(TutorialTest, ATouchOnWordsThatFadeInIsNotLost) {
    for (const bool isOnWords : {false, true}) {
        wait(1);
        // Started by hand, because the wait in begin() would let the bubble fade in completely.
        // EVENT_NEVER is not sent here, so that a touch alone can lead on.
        TutorialScript::currentTutorials = {step("EVENT_PARTY", "", "touch"), step("EVENT_NEVER")};
        TutorialScript::tutorial_offset = 0;
        Tutorial::SendTutorialMessage("EVENT_PARTY");
        // After four frames the bubble exists but is still fading in.
        World::run(4);
        TutorialScript& guide = lesson();
        ASSERT_TRUE(guide.NimueSpeechContainer->isActive());
        const Vector2 words = Touches::screenRect(*guide.NimueSpeechContainer->component<Widget>()).centre();
        Input::tap(isOnWords ? words : Vector2{20, 20});
        // A tap on the words is kept until they can be read: nextTouch is still there after 0.1
        // seconds and gone 0.6 seconds later. A tap in the corner is dropped, and nextTouch stays.
        wait(0.1);
        EXPECT_TRUE(guide.nextTouch->isActive()) << "they can be read";
        wait(0.6);
        EXPECT_EQ(guide.nextTouch->isActive(), !isOnWords);
        TutorialScript::ResetTutorial();
        // The second round needs an overlay that fades in afresh.
        guide.object().destroy();
    }
}

TEST_F(TutorialTest, PicturesStayForASecondAtLeast) {
    auto& pages = root->addChild("Pages").add<TutorialUI>();
    for (const char* name : {"One", "Two"}) {
        auto& page = pages.object().addChild(name).add<TextureWidget>();
        page.object().show(name[0] == 'O');
        pages.Textures.emplace_back(page);
    }
    wait(0.5);
    // The pause lies in the touchable flag of the picture: off after 0.5 seconds, on after 1.1.
    EXPECT_EQ(pages.Textures[0]->touchable, false);
    wait(0.6);
    EXPECT_EQ(pages.Textures[0]->touchable, true);
    const Ref<TutorialUI> left = pages;
    pages.Touch();
    EXPECT_TRUE(left->Textures[1]->isActive());
    // A direct call does not pass through the flag, so it counts at once. It leaves the last page,
    // and the whole component goes.
    left->Touch();
    World::frame(0.1);
    EXPECT_FALSE(left);
}
