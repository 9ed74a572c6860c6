/*
 * Plays the way from the party screen through story, battle and result, and checks where each
 * button or failure leads. The helpers build on each other: setOut() resets the stage's progress
 * and starts it, skip() leaves a running scene, and winWithStory() joins them up to the scene that
 * follows the victory. Tests then usually skip that scene and call Journey::fight() before they
 * touch the result's buttons. Progress, seen scenes and the current scenario are shared state, so
 * the helpers set what they need anew on every call.
 */
#include "client/records/FriendInformation.h"
#include "client/records/LobbyRecords.h"
#include "client/records/UserInfo.h"
#include "client/settings/SeenScenes.h"
#include "engine/draw/Camera.h"
#include "engine/motion/Animator.h"
#include "engine/widgets/Sprite.h"
#include "tests/client/story/StoryStage.h"

namespace game {
namespace {

// The first victory in a stage with a scene before and after its battle.
struct ResultTest : StoryStage {
    static StageInfo& progress() {
        return *UserDataManager::Instance->GetStageInfo(WORLD_TYPE::DUNGEON, 1, 1, DUNGEON_DIFFICULTY::EASY);
    }
    // Waits for row 3 or later, because the first rows pass while the story and its scenery are
    // still loading.
    static void skip() {
        EXPECT_TRUE(Journey::until([] { return ScenarioPlayer::IsPlaying() && ScenarioPlayer::Current()->row > 2; }));
        Journey::touch("Skip/Button");
    }
    static void setOut(bool isFirstTry = true) {
        progress().clear = false;
        // The mark for a seen scene is 0 on a first try and 1 otherwise. It is set on each call,
        // so a test can set out several times and still get the story.
        PlayerPrefsScript::SetInt(SeenScenes::keyOf(DUNGEON_DIFFICULTY::EASY, 1, 1), !isFirstTry);
        Journey::choose(WORLD_TYPE::DUNGEON, 1, 1);
        Journey::openParty();
        Journey::touch("PartySetupPanel/SetOut");
    }
    // Returns while the scene after the victory is playing, so callers have to skip it themselves
    // before they reach the result.
    static void winWithStory() {
        setOut();
        skip();
        Journey::arrive();
        EXPECT_FALSE(ScenarioPlayer::Current());
        EXPECT_TRUE(SeenScenes::has(DUNGEON_DIFFICULTY::EASY, 1, 1));
        // The win is taken back once more before the battle ends, so that this victory counts as
        // the first.
        progress().clear = false;
        EXPECT_TRUE(Journey::until([] { return ScenarioPlayer::IsPlaying(); })) << "no scene follows the victory";
    }
    // Waits for the lobby instead of just looking, and is false only when that wait has failed.
    static bool isInLobby() { return Journey::until(Journey::isInLobby); }
};

TEST_F(ResultTest, StandsWhereTheBattleWas) {
    winWithStory();
    skip();
    Journey::fight();
    const Camera* camera = Camera::main();
    ASSERT_TRUE(camera);
    EXPECT_EQ(camera->object().name(), "Main");
    EXPECT_FALSE(ScenarioPlayer::Current());
    EXPECT_EQ(SoundManager::Instance().Music()->name(), "music/Rest");
    // Counts the active places at the root that have an animator below them, so empty or hidden
    // places don't count as heroes.
    int party = 0;
    for (Object* root : rootObjects())
        if (root->name() == "Place" && root->isActive() && root->below<Animator>()) party++;
    EXPECT_EQ(party, 5);
}

TEST_F(ResultTest, ComesWithoutTheSceneOnTheNextTry) {
    // The stage is still not won here, as setOut() clears that in either case. It is the mark for
    // the seen scene alone that keeps the story away.
    setOut(false);
    Journey::arrive();
    EXPECT_FALSE(ScenarioPlayer::Current());
}

TEST_F(ResultTest, LeadsOn) {
    winWithStory();
    skip();
    Journey::fight();
    Journey::touch("BattleResult/Inventory");
    World::run(60);
    Journey::touch("Back");
    Journey::touch("BattleResult/Again");
    Journey::touch("PartySetupPanel/SetOut");
    Journey::arrive();
    // The first round has marked the scene as seen, so fighting again goes straight to the battle.
    EXPECT_FALSE(ScenarioPlayer::Current());
    Journey::fight();
    Journey::touch("Next");
    Journey::setOut();
    Journey::fight();
    Journey::goHome();
}

TEST_F(ResultTest, LeadsToTheNextStageAndToTheTown) {
    winWithStory();
    skip();
    Journey::fight();
    Journey::touch("Next");
    Journey::setOut();
    EXPECT_EQ(Battle::BATTLE_INFO()->Stage, 2);
    Journey::fight();
    Journey::goHome();
    // This works a second time because setOut() resets both the win and the seen mark.
    winWithStory();
    skip();
    Journey::fight();
    Journey::touch("BattleResult/Town");
    EXPECT_TRUE(isInLobby());
    EXPECT_FALSE(ScenarioPlayer::Current());
}

TEST_F(ResultTest, LeadsToTheStoryOfTheNextStage) {
    // Looks for the first stage after 1 with a scene before its battle. Act 1 must have one, as
    // nothing else ends the loop.
    int next = 2;
    while (!EnterStageScript::hasScenario(WORLD_TYPE::DUNGEON, DUNGEON_DIFFICULTY::EASY, 1, next, SCENE_TYPE::PRE))
        next++;
    winWithStory();
    skip();
    Journey::fight();
    UserDataManager::Instance->GetStageInfo(WORLD_TYPE::DUNGEON, 1, next, DUNGEON_DIFFICULTY::EASY)->clear = false;
    // Makes the result believe that the stage before the wanted one was fought: with next = 4 it
    // says 3, and "Next" leads to 4. This has to come after the fight, when the result exists, and
    // before the touch.
    ResultScript::Current->currentResultInfo->Stage = next - 1;
    Journey::touch("Next");
    Journey::openParty();
    Journey::touch("PartySetupPanel/SetOut");
    skip();
    Journey::arrive();
    EXPECT_EQ(Battle::BATTLE_INFO()->Stage, next);
}

// ---- Unexpected ways out ----

TEST_F(ResultTest, ABattleThatIsRefusedAfterTheStoryLeadsHome) {
    setOut();
    EXPECT_TRUE(Journey::until([] { return ScenarioPlayer::IsPlaying() && ScenarioPlayer::Current()->row > 2; }));
    // The cost is emptied only once the story runs. Any earlier, and setting out itself could be
    // refused instead of the battle after the scene.
    UserDataManager::Instance->userinfo->dungeonCost = 0;
    Journey::touch("Skip/Button");
    Journey::touch("MessagePopup/Quit");
    EXPECT_TRUE(isInLobby());
    EXPECT_FALSE(ScenarioPlayer::Current());
}

TEST_F(ResultTest, AFriendWhoHasChangedHisLeaderLeadsHomeToo) {
    const auto lent = party();
    lent->friendInfo = make<FriendInformation>();
    lent->friendInfo->pzguid = 5;
    lent->friendInfo->leaderInfo = make<CharacterInformationFriend>();
    lent->friendInfo->leaderInfo->vnum = 7; // there is no such hero
    // Starts the scene directly, since the party with the lent hero is made by hand and not on the
    // party screen.
    begin(1, 1, SCENE_TYPE::PRE, DUNGEON_DIFFICULTY::EASY, lent);
    skip();
    Journey::touch("MessagePopup/Quit");
    EXPECT_TRUE(isInLobby());
}

// If the player skips the story before its scenery has loaded, the result opens over the battle.
TEST_F(ResultTest, AStoryCanBeSkippedBeforeItsPlaceIsThere) {
    winWithStory();
    const std::string battle = currentScene();
    // Calls OnSkip() directly because skip() would wait until the scenery is there. The name of
    // the battle's scene is taken before that, to compare it with the one under the result.
    story().OnSkip();
    Journey::fight();
    EXPECT_EQ(currentScene(), battle);
    EXPECT_FALSE(Journey::shown("BlackBoard"));
    Journey::touch("Next");
    Journey::setOut();
}

TEST_F(ResultTest, ALostSessionEndsTheStory) {
    for (const int row : {0, 1, 3}) { // rows reached while the story loads, while its scenery appears, and later
        setOut();
        EXPECT_TRUE(
            Journey::until([&] { return ScenarioPlayer::IsPlaying() && ScenarioPlayer::Current()->row >= row; }));
        // Leaving for the title in the middle of a story stands for the lost session. The scenario
        // must be gone after the next login, whichever row it had reached.
        loadScene("Title");
        Journey::touch("Touch");
        EXPECT_TRUE(isInLobby());
        EXPECT_FALSE(ScenarioPlayer::Current());
        Journey::save(PARTY_TYPE::DUNGEON);
    }
}

TEST_F(ResultTest, APlaceThatDoesNotExistEndsTheScene) {
    // The scene names a missing place, then waits, then enters a stage. Nothing touches "Skip"
    // here, so the message has to come up by itself.
    begin(act, write("Scene,,001_Forest/Wood\nWait,,,,,,,9\nEnterStage"), SCENE_TYPE::PRE);
    Journey::touch("MessagePopup/Quit"); // the next battle can't be loaded, since the test's act has no stages
    EXPECT_TRUE(isInLobby());
}

} // namespace
} // namespace game
