/*
 * Drives the list of replayable stories through its buttons and compares the entries it shows with
 * the scenario tables and the player's records. The fixture first cuts the shared records down,
 * then opens the list from the lobby, so each test starts on act 0 with a known state. Some tests
 * only turn pages and read the slots, while others start a scene and wait until its row has passed
 * 2, when the story is under way. Starting a scene destroys the list, so it has to be looked up
 * again after the return to the lobby.
 */
#include "client/lobby/LobbyWay.h"
#include "client/presentation/UtilScene.h"
#include "client/records/LobbyRecords.h"
#include "client/records/UserInfo.h"
#include "client/story/ScenarioReplayScript.h"
#include "engine/draw/Camera.h"
#include "tests/client/story/StoryStage.h"

namespace game {
namespace {

// The list of stories for a player who has come as far as stage 1-3, and has not won it yet.
struct ReplayTest : StoryStage {
    Ref<ScenarioReplayScript> list;

    // The records are changed before open(), so that the list is built from them. Stage 3 of act 1
    // keeps its record but isn't won, while act 2 loses all eight stages, which leaves its page
    // with locked entries only.
    ReplayTest() {
        for (int stage = 4; stage <= 8; stage++) forget(1, stage);
        for (int stage = 1; stage <= 8; stage++) forget(2, stage);
        progress(1, 3).clear = false;
        open();
    }
    void open() {
        TellLobby("OpenScenarioReplay");
        World::run(30);
        list = findAny<ScenarioReplayScript>();
    }
    // Returns the player's own record, so writing to it changes what the game reads. The stage
    // must still have a record: don't call this for one that forget() has removed.
    static StageInfo& progress(int act, int stage) {
        return *UserDataManager::Instance->GetStageInfo(WORLD_TYPE::DUNGEON, act, stage, DUNGEON_DIFFICULTY::EASY);
    }
    // Removes the record itself instead of marking the stage as not won. The act must exist, since
    // the result of the search is used unchecked.
    static void forget(int act, int stage) {
        auto& acts = *UserDataManager::Instance->GetActInfos(WORLD_TYPE::DUNGEON);
        const auto* found = acts.find(UserDataManager::GetActKey(WORLD_TYPE::DUNGEON, act, DUNGEON_DIFFICULTY::EASY));
        (*found)->stageInfos.remove(std::to_string(stage));
    }
    // Returns the shown entries of easy stages: "all" or the number of the stage, with "-" before those that are
    // locked.
    std::string entries() const {
        // Each entry starts with a space, so stages 1 and 2 open and 3 locked read " 1 2 -3".
        // Hidden slots are passed over because they stay in the list.
        std::string text;
        for (auto& slot : list->ScenarioSlotList)
            if (slot->object().isShown() && slot->difficulty == DUNGEON_DIFFICULTY::EASY)
                text +=
                    (slot->LockButton->isShown() ? " -" : " ") + (slot->playAll ? "all" : std::to_string(slot->stage));
        return text;
    }
    static bool hasScene(int act, int stage) {
        const auto& tables = GameDataTable::Instance();
        return tables.HasScenario(WORLD_TYPE::DUNGEON, DUNGEON_DIFFICULTY::EASY, act, stage, SCENE_TYPE::PRE) ||
               tables.HasScenario(WORLD_TYPE::DUNGEON, DUNGEON_DIFFICULTY::EASY, act, stage, SCENE_TYPE::POST);
    }
};

TEST_F(ReplayTest, ShowsAPageForEachActWithWhatThePlayerHasSeen) {
    // Builds the expected text from the tables, so new scenes don't break the test. The number in
    // open is the last stage that is unlocked, and -1 locks them all. With scenes in stages 1 to
    // 3, open = 2 gives " 1 2 -3" and open = 3 gives " all 1 2 3", since "all" appears only if
    // nothing is locked.
    const auto wanted = [](int act, int open) {
        std::string text;
        bool isAllOpen = true;
        for (int stage = 0; stage <= 8; stage++)
            if (hasScene(act, stage)) {
                isAllOpen &= stage <= open;
                text += (stage <= open ? " " : " -") + std::to_string(stage);
            }
        return (isAllOpen && !text.empty() ? " all" : "") + text;
    };
    EXPECT_EQ(list->currentAct, 0);
    EXPECT_FALSE(list->PrevButton->isShown());
    EXPECT_EQ(entries(), wanted(0, 8));
    tap(*list->NextButton);
    EXPECT_EQ(entries(), wanted(1, 2));
    tap(*list->NextButton);
    EXPECT_EQ(entries(), wanted(2, -1));
    tap(*list->PrevButton);
    EXPECT_EQ(entries(), wanted(1, 2));
    // An act far beyond the end has to land on a last page that still has entries.
    list->SetAct(99);
    EXPECT_FALSE(list->NextButton->isShown());
    EXPECT_NE(entries(), "") << "the last page is blank";
}

TEST_F(ReplayTest, HarderDifficultiesAddTheScenesThatThePlayerHasSeen) {
    using enum DUNGEON_DIFFICULTY;
    const auto hard = UserDataManager::Instance->GetStageInfo(WORLD_TYPE::DUNGEON, 1, 8, HARD);
    // SetAct() fills the page again after the record has changed. The call with true comes last,
    // so the stage stays won for the replay below.
    const auto isListed = [&](bool isWon) {
        hard->clear = isWon;
        list->SetAct(1);
        return std::ranges::any_of(list->ScenarioSlotList, [](auto& slot) {
            return slot->object().isShown() && slot->difficulty == HARD && slot->stage == 8;
        });
    };
    EXPECT_FALSE(isListed(false));
    ASSERT_TRUE(isListed(true));
    const auto scene = std::ranges::find(list->ScenarioSlotList, HARD, [](auto& slot) { return slot->difficulty; });
    (*scene)->OnPlay();
    ASSERT_TRUE(Journey::until([this] { return story().row > 2; }));
    EXPECT_EQ(story().difficult, HARD);
}

TEST_F(ReplayTest, SaysWhyASceneIsLocked) {
    list->SetAct(2);
    const auto locked =
        std::ranges::find_if(list->ScenarioSlotList, [](auto& slot) { return slot->LockButton->isShown(); });
    ASSERT_NE(locked, list->ScenarioSlotList.end());
    const Ref<Object> why = (*locked)->LockDesc, lock = (*locked)->LockButton;
    tap(*lock);
    EXPECT_TRUE(why->isShown());
    tap(*lock);
    EXPECT_FALSE(why->isShown());
    tap(*lock);
    // The third tap shows the reason again, and this time nothing closes it: it must still be
    // there after 1.8 seconds and be gone by 2.1.
    wait(1.8);
    EXPECT_TRUE(why->isShown());
    wait(0.3);
    EXPECT_FALSE(why->isShown());
}

// The loading screen must appear over the town, even if the story begins with a black screen.
TEST_F(ReplayTest, ClosesTheLoadingPictureOverTheTown) {
    tap(*list->ScenarioSlotList[1]->PlayButton);
    World::run(2);
    EXPECT_TRUE(Journey::shown("Loading_PageDoor"));
    ASSERT_TRUE(Journey::until([this] { return story().row > 2; }));
}

TEST_F(ReplayTest, LeadsBackToItsPageUntilItIsClosed) {
    list->SetAct(1);
    World::run(3);
    tap(*list->ScenarioSlotList[1]->PlayButton);
    // The reference turns false once the list is destroyed, which shows that the replay has left
    // the page.
    EXPECT_FALSE(list);
    ASSERT_TRUE(Journey::until([this] { return story().row > 2; }));
    Journey::touch("Skip/Button");
    ASSERT_TRUE(Journey::until(Journey::isInLobby));
    list = findAny<ScenarioReplayScript>();
    ASSERT_TRUE(list);
    // The list comes back on the act from which the story was started. Closing it drops that
    // memory, so the next open() begins at act 0.
    EXPECT_EQ(list->currentAct, 1);
    Journey::touch("ScenarioReplayPanel/Close");
    EXPECT_FALSE(list);
    open();
    EXPECT_EQ(list->currentAct, 0);
}

} // namespace
} // namespace game
