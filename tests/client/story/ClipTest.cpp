#include <gmock/gmock.h>

#include "client/battle_ui/result/ResultPendingInfo.h"
#include "client/data/Heroes.h"
#include "client/data/Skills.h"
#include "client/presentation/UtilScene.h"
#include "client/records/UserInfo.h"
#include "client/story/clips/ScenarioEmoticonControllor.h"
#include "client/story/clips/ScenarioEnds.h"
#include "client/story/scenario/ScenarioPartyLoader.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Graphics.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/widgets/Label.h"
#include "tests/client/story/StoryStage.h"

namespace game {
namespace {

using testing::ElementsAre;

struct ClipTest : StoryStage {
    ClipTest() {
        Localization::merge(
            "KEY,English,Korean,Chinese\n"
            "Text_Scenario_Twenty,Soup makes us strong,a,b\n"
            "Text_Scenario_Name,Come {UserNickName}!,a,b\n");
    }
    Object& person(const char* name) const { return *story().Find<Object>("CHARACTER_" + std::string(name)); }
    Transform& actor(const char* name) const { return person(name).transform(); }
    static float yaw(const Transform& of) { return std::fmod(of.rotation().yaw() + 360, 360.0f); }
};

// Without any touch, the next row of the scene begins after `seconds`.
TEST_F(ClipTest, EachKindTakesItsTime) {
    const struct {
        const char* row;
        double seconds;
    } cases[] = {
        {"Wait,,,,,,,1.5", 1.5},
        {"Screen,,black,,,,,1", 1},
        {"BackScreen,,white,fadeout,,,,0.5", 0.5},
        {"Screen,,black,,,,,0", 0},
        {"CharacterOn,A,H001100_Knight_Red,0_0_-5,0_0_0,,,2", 1}, // a character enters in half of the row's time
        {"CharacterMove,A,,1_0,0.5", 0},
        {"CharacterMove,A,,0_0,0.5,,,0.6", 0.6},
        {"CharacterAnim,A,Talk,,,,,0.4", 0.4},
        {"CharacterOff,A,,3_0,,,,0", 0},
        {"Speech,A,H001100_Knight_Red,,Twenty,L,,2", 3}, // 1 s for 20 letters, 2 s to read
        // The letters take half the time. The box then closes in 0.3 s, unless the same speaker goes on.
        {"Speech,A,H001100_Knight_Red,,Twenty,L,2,2", 2.8},
        {"Narraition,,,,Twenty", 1.3},
        {"Narraition,,subtitle,,Twenty,,,2", 2.6},
        {"EnvOption,narraitionfadespeed,1.5", 0},
        {"Narraition,,subtitle,,Twenty,,,1", 4},
        {"StageCaption,,,,Twenty,,,5", 0},
        {"ChapterName,,Twenty,Twenty,,,,1", 1},
        {"ChapterFinish,,Twenty,Twenty,Twenty,,,1", 1},
        {"SceneShake,,,1_1,0.2,,,3", 0},
        {"CameraZoom,,,0.8,2,0.5_0,2,0", 0},
        {"CameraZoom,,,,,,,0.5", 0.5},
        {"BGMOn,Song,Lantern,LOOP", 0},
        {"BGMOff,Song", 0},
        {"PlaySound,,Lantern", 0},
        {"ActiveGameObject,,Tree1,False", 0},
        {"AnimPause,,Tree2", 0},
    };
    std::string rows;
    for (auto& [row, seconds] : cases) rows += std::string(row) + "\n";
    play(rows.substr(0, rows.size() - 1));
    for (auto& [row, seconds] : cases) EXPECT_NEAR(untilNextRow(), seconds, 0.13) << row;
}

// At a low frame rate, several letters appear in one frame.
TEST_F(ClipTest, ALineTakesItsTimeAtAnyFrameRate) {
    const std::string line = "Speech,A,H001100_Knight_Red,,Twenty,L,,2";
    play(line + "\n" + line + "\n" + line + "\n" + line);
    for (const double rate : {60, 25, 12}) {
        double seconds = 0;
        for (const int row = story().row; story().row == row && seconds < 9; seconds += 1 / rate)
            World::frame(1 / rate);
        EXPECT_NEAR(seconds, 3, 0.2) << rate;
    }
}

TEST_F(ClipTest, ThePlaceComesFirst) {
    begin(act, write("BGMOn,Song,Lantern\nWait,,,,,,,1\nScene,,001_Forest/Forest,black\nScene,,001_Forest/Forest"),
          SCENE_TYPE::PRE);
    World::run(2);
    std::vector<std::string> kinds;
    const auto& clips = story().scenarioClipProcessors;
    for (auto& clip : clips) kinds.push_back(enumText(clip->clip->MainValue));
    EXPECT_THAT(kinds, ElementsAre("Scene", "BGMOn", "Wait", "Scene"));
    EXPECT_EQ(story().lastClip, clips.back());
    EXPECT_EQ(story().GetNextClip(*clips[0]), clips[1]);
    EXPECT_EQ(story().GetPrevClip(*clips[0]), nullptr);
    EXPECT_EQ(story().GetNextClip(*clips[3]), nullptr);
}

TEST_F(ClipTest, TheButtonToSkipComesWithThePlace) {
    begin(act, write("Scene,,001_Forest/Forest,black\nWait,,,,,,,1\nScene,,013_Visitors/InnYard\nWait,,,,,,,9"),
          SCENE_TYPE::PRE);
    for (const int row : {2, 4}) {
        int loading = 0;
        ASSERT_TRUE(Journey::until([&] {
            const bool isLoading = story().row == 0 || story().bPendingSkip;
            loading += isLoading;
            if (isLoading) EXPECT_FALSE(story().SkipButton->isShown()) << story().row;
            return story().row == row;
        }));
        EXPECT_GT(loading, 0);
        EXPECT_TRUE(story().SkipButton->isShown());
    }
}

TEST_F(ClipTest, TheOpeningOfAnActLeadsIntoItsFirstScene) {
    write(act + 1, 0, "Wait,,,,,,,9\nGoWorld");
    write(act + 1, 1, "Wait,,,,,,,9\nGoWorld");
    write(act + 2, 0, "Wait,,,,,,,1\nGoWorld");
    const auto who = party();
    begin(act + 1, 0, SCENE_TYPE::PRE, DUNGEON_DIFFICULTY::EASY, who);
    World::run(30);
    story().OnSkip();
    World::run(30);
    EXPECT_EQ(story().stage, 1);
    EXPECT_TRUE(story().isPlaying && story().SkipButton->isShown());
    EXPECT_EQ(story().currentPartyInfo, who);

    begin(act + 2, 0, SCENE_TYPE::PRE); // no scene follows this one
    wait(2);
    EXPECT_TRUE(Journey::shown("Loading_PageDoor"));
    EXPECT_TRUE(Journey::until([] { return UtilFunctions::GetWorldMapScript() && !ScenarioPlayer::Current(); }));
}

// In the prologue, only a GoWorld in the last row ends the scene. After any other GoWorld, the characters must stay.
TEST_F(ClipTest, APrologueGoesOnAfterGoWorld) {
    write(0, 9, "CharacterOn,A,H001100_Knight_Red,0_0,0_0\nGoWorld\nWait,,,,,,,9\nGoWorld");
    begin(0, 9, SCENE_TYPE::PRE);
    ASSERT_TRUE(Journey::until([&] { return story().row == 3; }));
    EXPECT_TRUE(story().Find<Object>("CHARACTER_A"));
    EXPECT_TRUE(story().SkipButton->isShown());
    story().OnSkip();
    EXPECT_TRUE(Journey::until([] { return UtilFunctions::GetWorldMapScript() && !ScenarioPlayer::Current(); }));
}

// ---- Speech ----

TEST_F(ClipTest, ATouchCompletesALineAndTheNextOneClosesIt) {
    play("Speech,A,H001100_Knight_Red,,Twenty,L\nSpeech,A,H001100_Knight_Red,,Name,R");
    wait(0.3);
    const Label& line = *story().SpeechLabel;
    EXPECT_NEAR(line.typed, 7, 2);
    EXPECT_FALSE(story().TouchCursor->isShown());
    press();
    World::run(3);
    EXPECT_EQ(line.typed, -1);
    EXPECT_TRUE(story().TouchCursor->isShown());
    wait(5);
    EXPECT_EQ(story().row, 2) << "a line waits for the player";
    press();
    World::run(3);
    EXPECT_EQ(story().row, 3);
    EXPECT_TRUE(story().SpeechWindow->isShown()) << "the same speaker keeps the box";
    story().OnSkip();
    EXPECT_FALSE(story().TouchCursor->isShown());
}

TEST_F(ClipTest, ATouchOnALineThatIsNearlyThereClosesIt) {
    play("Speech,A,H001100_Knight_Red,,Twenty,L\nSpeech,A,H001100_Knight_Red,,Name,R");
    wait(0.85);
    ASSERT_GT(story().SpeechLabel->typed, 0);
    press();
    wait(0.2);
    EXPECT_EQ(story().row, 2) << "all of it can be seen";
    wait(0.2);
    EXPECT_EQ(story().row, 3);
}

TEST_F(ClipTest, ANarratorOpensTheBoxAfterASubtitle) {
    play("Narraition,,subtitle,,Name\nNarraition,,,,Twenty,,,9");
    EXPECT_EQ(story().NarraitionSubtitleLabel->text, "Come " + UserDataManager::Instance->userinfo->username + "!");
    untilNextRow();
    wait(0.5);
    const auto* box = story().SpeechLabel->object().parent();
    EXPECT_EQ(box->transform().localScale(), Vector3::one());
    EXPECT_TRUE(story().NarraitionLabel->isActive());
}

TEST_F(ClipTest, ASkippedSubtitleLeavesItsSizeToNobody) {
    play("Narraition,,subtitle,,Twenty,,60,9");
    const float shown = story().NarraitionSubtitleLabel->size;
    EXPECT_EQ(shown, 60);
    story().OnSkip();
    EXPECT_LT(story().NarraitionSubtitleLabel->size, 60);
}

TEST_F(ClipTest, AnEmoticonAppearsBesideTheSpeakersHeadAndGoes) {
    Object& sign = World::makeTemplate("Question");
    sign.add<ScenarioEmoticonControllor>().Time = 2;
    play(
        "CharacterOn,A,H001100_Knight_Red,0_0,0_0\nWait,,,,,,,0.5\n"
        "Speech,A,H001100_Knight_Red,question,Twenty,R\nSpeech,A,H001100_Knight_Red,QUESTION,Twenty,L");
    story().emoticons = {sign};
    untilNextRow();
    untilNextRow();
    const Object* neck = UtilFunctions::FindChild(&person("A"), "Bip001 Neck", false);
    ASSERT_TRUE(neck);
    const auto besideNeck = [&] {
        const Object* shown = findObject("Question(Clone)");
        return shown ? shown->transform().position().x - neck->transform().position().x : 0;
    };
    EXPECT_NEAR(besideNeck(), -0.3f, 0.1f);
    wait(2.1);
    EXPECT_FALSE(findObject("Question(Clone)"));
    press();
    World::run(4);
    EXPECT_NEAR(besideNeck(), 0.3f, 0.1f);
    press();
    World::run(3);
    press();
    wait(0.4);
    EXPECT_FALSE(findObject("Question(Clone)")) << "a line that is cut short takes it along";
    sign.destroyNow();
}

TEST_F(ClipTest, ASpeakerHasOneEmoticonAtATime) {
    Object& sign = World::makeTemplate("Question");
    sign.add<ScenarioEmoticonControllor>().Time = 60;
    play(
        "CharacterOn,A,H001100_Knight_Red,0_0,0_0\nCharacterOn,B,H003100_Cleric,2_0,2_0\nWait,,,,,,,0.5\n"
        "Speech,B,H003100_Cleric,Question,Twenty,R,,0.1\nSpeech,A,H001100_Knight_Red,Question,Twenty,R,,0.1\n"
        "Speech,A,H001100_Knight_Red,Question,Twenty,R");
    story().emoticons = {sign};
    for (int row = 0; row < 5; row++) untilNextRow();
    World::run(3);
    EXPECT_EQ(findAll<ScenarioEmoticonControllor>().size(), 2u) << "A's and B's";
    sign.destroyNow();
}

TEST_F(ClipTest, TheEmoticonOfASlimeIsNotFarAboveIt) {
    Object& sign = World::makeTemplate("Question");
    sign.add<ScenarioEmoticonControllor>().Time = 2;
    play(
        "CharacterOn,A,H900300_Slime_Honey,0_0,0_0\nWait,,,,,,,0.5\n"
        "Speech,A,H001100_Knight_Red,question,Twenty,R");
    story().emoticons = {sign};
    untilNextRow();
    untilNextRow();
    const Object* shown = findObject("Question(Clone)");
    ASSERT_TRUE(shown);
    EXPECT_LT(shown->transform().position().y - person("A").transform().position().y, 0.8f);
    sign.destroyNow();
}

// ---- Characters and the camera ----

TEST_F(ClipTest, CharactersWalkTurnAndGo) {
    play(
        "CharacterOn,A,H001100_Knight_Red,0_0_-5,0_0_0,2_2_2,90,2\n"
        "CharacterOn,B,H001100_Knight_Red,-5_0,-5_0\n"
        "CharacterMove,A,,3_0_0,2,270,0.5\nWait,,,,,,,3\nCharacterOff,A,,5_0,,,,0");
    EXPECT_LT(actor("A").position().z, -4.5f);
    EXPECT_NEAR(yaw(actor("A")), 90, 1);
    const float size = actor("A").localScale().x;
    wait(0.5); // after half of the time, more than half of the path is done
    EXPECT_GT(actor("A").position().z, -2);
    untilNextRow();
    EXPECT_NEAR(actor("A").position().z, 0, 0.01f);
    untilNextRow();
    EXPECT_NEAR(size, 2 * actor("B").localScale().x, 0.001f);
    wait(0.6);
    EXPECT_NEAR(actor("A").position().x, 3, 0.01f);
    EXPECT_LT(yaw(actor("A")), 260) << "the turn takes longer";
    wait(1.5);
    EXPECT_NEAR(yaw(actor("A")), 270, 1);
    EXPECT_TRUE(story().concurrencyMoveInfos.empty());
    untilNextRow();
    untilNextRow();
    EXPECT_FALSE(person("A").isShown());
}

TEST_F(ClipTest, WhatACharacterHoldsFollowsHisHandUntilItIsMoved) {
    play(
        "CharacterOn,A,H001100_Knight_Red,0_0,0_0\nCharacterOn,Candle,H000300_ColdCandle,2_0,2_0\n"
        "CharacterHold,Candle,A,L,0_0.1,,,0.5\nCharacterMove,A,,-3_0,2,,,1\nCharacterMove,Candle,,3_1,9,,,1");
    ASSERT_TRUE(Journey::until([this] { return story().row >= 5; }));
    wait(0.9);
    EXPECT_EQ(actor("A").position(), Vector3(-3, 0, 0));
    const Vector3 hand = person("A").find("Bip001 L Hand")->transform().position();
    EXPECT_LT(distance(actor("Candle").position(), hand), 0.3f);
    wait(1);
    EXPECT_EQ(actor("Candle").position(), Vector3(3, 1, 0));
}

TEST_F(ClipTest, TheCameraMovesOnBesideOtherRows) {
    play("CameraZoom,,,3,,1_0,2\nWait,,,,,,,3\nCameraZoom,,,,,1_0\nWait,,,,,,,1");
    const Camera& camera = *story().CharacterCamera();
    const float from = story().initialCameraPos.x;
    World::run(2);
    EXPECT_EQ(camera.orthographicSize, 3);
    wait(1);
    const float half = camera.transform().localPosition().x - from;
    EXPECT_GT(half, 0.6f) << "it slows down at the end";
    EXPECT_LT(half, 0.8f);
    untilNextRow();
    wait(0.1);
    EXPECT_NEAR(camera.transform().localPosition().x, from + 2, 0.001f);
    begin(act, write(place), SCENE_TYPE::PRE);
    EXPECT_LT(camera.orthographicSize, 3) << "the next scene begins as the first one";
    EXPECT_NEAR(camera.transform().localPosition().x, from, 0.001f);
}

// Returns where the camera shows the point: 0 is the middle of the screen, 1 its edge.
Vector3 onScreen(const Camera& camera, Vector3 point) { return camera.projection().point(camera.view().point(point)); }

TEST_F(ClipTest, TheEdgeCutsOffNoHat) {
    play(
        "CharacterOn,Waits,H003100_Cleric,2.8_0,2.8_0\n"
        "CharacterOn,A,H028200_Sorceress_Fire,-1.6_0,-1.6_0,,150");
    wait(3);
    const Camera& camera = *story().CharacterCamera();
    constexpr float brim = 0.44f;
    EXPECT_GT(onScreen(camera, {-1.6f - brim, 1.6f, 0}).x, -1);
    EXPECT_GT(onScreen(camera, {2.3f, 1.6f, 0}).x, 1) << "who waits outside stays there";
}

TEST_F(ClipTest, WhoWaitsOutsideIsNotSeenOnWideScreens) {
    const int width = Graphics::width(), height = Graphics::height();
    const Guard restored([=] { Graphics::resize(width, height); });
    // The window may become wider while a character waits outside of the screen.
    for (const int before : {1720, 1280}) {
        Graphics::resize(before, 720);
        play(
            "CharacterOn,A,H003100_Cleric,2.8_0,2.8_0\n"
            "CharacterOn,B,H003100_Cleric,-1.2_0,-1.2_0\n"
            "CharacterMove,B,,-2.8_0,2");
        wait(1);
        Graphics::resize(1720, 720);
        wait(0.1f);
        const Camera& camera = *story().CharacterCamera();
        constexpr float body = 0.3f;
        EXPECT_GT(onScreen(camera, actor("A").position() - Vector3{body, 0, 0}).x, 1) << before;
        EXPECT_LT(onScreen(camera, actor("B").position() + Vector3{body, 0, 0}).x, -1) << before;
    }
}

TEST_F(ClipTest, WordsFollowAWindowThatBecomesTaller) {
    const int width = Graphics::width(), height = Graphics::height();
    const Guard restored([=] { Graphics::resize(width, height); });
    for (const char* line : {"Narraition,,subtitle,,Twenty,,,9", "Speech,A,H003100_Cleric,,Twenty,L"}) {
        Graphics::resize(1280, 720);
        play("Screen,,black,fadeout,,,,0.1\n" + std::string(line));
        wait(1);
        const Label& words =
            *(story().SpeechWindow->isActive() ? story().SpeechLabel : story().NarraitionSubtitleLabel);
        const float before = Touches::screenRect(words).y;
        Graphics::resize(1280, 1700);
        wait(0.1f);
        EXPECT_NEAR(Touches::screenRect(words).y, before, 1) << line;
    }
}

TEST_F(ClipTest, TheTitleAtTheEndHidesNobody) {
    play("CameraZoom,,,1.3,,0_-0.41\nChapterFinish,,Twenty,Twenty,Twenty,,,9");
    wait(2);
    const Camera& camera = *story().CharacterCamera();
    constexpr float title = -0.1f, tallest = 1.9f;
    EXPECT_GE(onScreen(camera, {0, 0, 0}).y, title - 0.01f);
    EXPECT_LT(onScreen(camera, {0, tallest, 0}).y, 0.9f);
}

TEST_F(ClipTest, DueEventsHappenInTurnOneInEachFrame) {
    play("Wait,,,,,,,9");
    std::string order;
    story().AddTimeEvent(gameTime() + 1, [&] { order += "c"; });
    story().AddTimeEvent(gameTime(), [&] { order += "a"; });
    story().AddTimeEvent(0, [&] { order += "b"; });
    World::frame(frame);
    EXPECT_EQ(order, "a");
    World::frame(frame);
    EXPECT_EQ(order, "ab");
    wait(1);
    EXPECT_EQ(order, "abc");
}

TEST_F(ClipTest, ThingsOfThePlaceStopAndGoOn) {
    Clip door("Door", "length=4\n[.]\n  at 0: 0,0,0 4: 4,0,0");
    play(
        "Wait,,,,,,,1\nAnimWait,,Gate/Door,Door,,,,1\nAnimPause,,Gate/Door\nWait,,,,,,,1\nAnimResume,,Gate/Door\n"
        "AnimWait,,Gate/Door,Door,,,,2");
    Object& gate = World::make("Gate");
    ClipPlayer& player = World::make("Door", &gate).add<ClipPlayer>();
    player.clips = {door};
    player.play();
    untilNextRow();
    EXPECT_NEAR(untilNextRow(), 0.1, 0.1);
    untilNextRow();
    EXPECT_NEAR(untilNextRow(), 1, 0.05);
    EXPECT_LT(player.run()->time, 1.2f);
    untilNextRow();
    EXPECT_NEAR(untilNextRow(), 0.9, 0.1);
}

TEST_F(ClipTest, AWaitEndsWithItsClipAfterALongFrame) {
    Clip door("Door", "length=1\n[.]\n  at 0: 0,0,0 1: 4,0,0");
    play("Wait,,,,,,,1\nAnimWait,,Gate,Door,,,,0.95");
    ClipPlayer& player = World::make("Gate").add<ClipPlayer>();
    player.clips = {door};
    player.playsAutomatically = false;
    untilNextRow();
    player.play();
    World::run(9, 0.1);
    World::frame(0.2);
    EXPECT_LT(untilNextRow(), 0.1);
}

// ---- Speed ----

TEST_F(ClipTest, ATouchLeadsOnPastCaptionsAndPauses) {
    play(
        "Narraition,,subtitle,,Twenty,,,9\nWait,,,,,,,9\nCharacterOn,A,H001100_Knight_Red,0_0_-5,0_0_0,,,4\n"
        "Speech,A,H001100_Knight_Red,,Twenty,L,,0");
    wait(1);
    EXPECT_EQ(story().row, 2);
    press();
    wait(2.5);
    EXPECT_EQ(story().row, 5);
    EXPECT_EQ(timeScale(), 1) << "he wants to read this";
}

TEST_F(ClipTest, WhoLeavesIsSeenToGoHoweverQuickTheTouch) {
    play(
        "CharacterOn,A,H001100_Knight_Red,0_0_0,,,,0\nCharacterMove,A,,-4_0_0,0.5,,,0\nWait,,,,,,,9\n"
        "Speech,B,H001100_Knight_Red,,Twenty,L,,0");
    const Ref<Object> knight = story().Find<Object>("CHARACTER_A");
    ASSERT_TRUE(knight);
    press();
    int seen = 0;
    for (int frame = 0; frame < 90; frame++) {
        World::frame(1.0 / 60);
        seen += !story().IsOutside(knight->transform().position());
    }
    EXPECT_GE(seen, 20);
    EXPECT_TRUE(story().IsOutside(knight->transform().position())) << "the next line does not wait for him";
}

TEST_F(ClipTest, AFingerThatStaysMakesTheStoryFast) {
    play("Speech,A,H001100_Knight_Red,,Twenty,L,,0\nWait,,,,,,,99");
    Input::feedPointer({100, 300});
    Input::feedButton(true);
    wait(0.4);
    EXPECT_EQ(timeScale(), 1);
    wait(0.2);
    EXPECT_EQ(timeScale(), 5);
    setTimeScale(0); // as a menu does
    wait(0.2);
    EXPECT_EQ(timeScale(), 0);
    setTimeScale(1);
    Input::feedButton(false);
    World::run(2);
    EXPECT_EQ(timeScale(), 1);
    story().isPlaying = false;
    setTimeScale(1.5f);
    World::run(2);
    EXPECT_EQ(timeScale(), 1.5f) << "the speed belongs to others after the story";
}

// ---- The heroes of a scene ----

TEST_F(ClipTest, ThePartyStandsWhereAPlaceWantsIt) {
    auto& places = World::make("ScenarioPartyLoader").add<ScenarioPartyLoader>();
    places.object().keep();
    for (int i = 0; i < 4; i++) {
        Object& spot = places.HeroSpots.emplace_back(World::make("Spot", &places.object())).operator*();
        World::make("Before", &spot).add<PlayerController>().setEnabled(false);
    }
    const auto who = party();
    const auto ids = who->enterParty->GetPartySlotArr();
    who->enterParty = make<Party>();
    for (const int slot : {0, 3, 6}) who->enterParty->Set(slot, ids[static_cast<size_t>(slot / 3)]);
    const auto& heroes = *who->characterDict;
    const std::string speaker = heroes.valueOr(ids[1], nullptr)->proto()->MODEL();
    begin(act, write(place + ("\nWait,,,,,,,9\nCharacterOn,A," + speaker + ",0_0,0_0")), SCENE_TYPE::PRE,
          DUNGEON_DIFFICULTY::EASY, who);
    ASSERT_TRUE(Journey::until([this] { return story().row == 2; }));
    std::vector<int> vnums;
    for (auto& spot : places.HeroSpots)
        for (const Object& figure : spot->children()) {
            EXPECT_NE(figure.name(), "Before");
            vnums.push_back(toInt(figure.name().substr(1, 6)));
        }
    EXPECT_THAT(vnums, ElementsAre(heroes.valueOr(ids[0], nullptr)->vnum, heroes.valueOr(ids[2], nullptr)->vnum))
        << "who speaks does not stand among the others as well";
}

TEST_F(ClipTest, WhoHasFoughtWaitsAtTheCastleGate) {
    auto& battle = World::make(ResultPendingInfoComp::objectName).add<ResultPendingInfoComp>();
    battle.object().keep();
    for (const int vnum : {39500, 54200, 11100}) // 54200 acts in the scene, so he does not wait at the gate
        battle.info->players.push_back({.vnum = vnum, .bFriend = true});
    begin(3, 2, SCENE_TYPE::POST, DUNGEON_DIFFICULTY::HARD, nullptr);
    ASSERT_TRUE(Journey::until([this] { return story().row > 2; }));
    std::vector<std::string> waiting;
    for (auto& spot : findObject("ScenarioPartyLoader")->component<ScenarioPartyLoader>()->HeroSpots)
        for (const Object& figure : spot->children()) waiting.push_back(figure.name().substr(0, 7));
    EXPECT_THAT(waiting, ElementsAre("H039500", "H011100"));
}

TEST_F(ClipTest, ReadsHeroesOfAScene) {
    const auto hero = ScenarioEnterStage::GetCharacterInfo("H1100_Bram+3_12");
    EXPECT_EQ(hero->vnum, 1100);
    EXPECT_EQ(hero->star_rate, 3);
    EXPECT_EQ(hero->level, 12);
    const auto skills = GameDataTable::Instance().GetSkillSlotInfo(1100);
    EXPECT_EQ(hero->skill_level_0, 1);
    EXPECT_EQ(hero->skill_max_level_0, skills->active_max_0);
    for (const char* text : {"H1100", "H1100+3", "H1100+x_2", "H7+3_2", ""})
        EXPECT_ANY_THROW(ScenarioEnterStage::GetCharacterInfo(text)) << text;
}

} // namespace
} // namespace game
