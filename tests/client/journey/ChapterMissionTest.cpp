#include <array>

#include "client/battle_ui/before/BattleEnterInfoScript.h"
#include "client/items/RewardSlot.h"
#include "client/model/Belongings.h"
#include "client/model/requests/QuestRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/LobbyRecords.h"
#include "client/records/QuestInformation.h"
#include "client/records/UserInfo.h"
#include "client/story/ChapterMissionSlot.h"
#include "client/story/ChapterMissions.h"
#include "client/story/ChapterRewardScript.h"
#include "client/story/RewardSummaryScript.h"
#include "client/story/WorldInfoScript.h"
#include "client/ui/MessageBox.h"
#include "engine/widgets/Localization.h"
#include "tests/client/journey/UnfairFight.h"

namespace game {
namespace {

using enum DUNGEON_DIFFICULTY;
using enum QUEST_STATUS;

// The mission of the first act has four quests: defeat 20 slimes, defeat their king, earn gold, and win the last stage.
struct ChapterMissionTest : testing::Test {
    Journey player;
    RewardSummaryScript* box = nullptr;
    Shared<ChapterMissionInformation> mission;

    void SetUp() override {
        player.touch("SetOut");
        box = WorldMapScript::GetWorldInfo()->RewardSummary.get();
        ASSERT_TRUE(box);
        World::run(30);
        mission = UserDataManager::Instance->GetCpaterRewardQuestCurrent(WORLD_TYPE::DUNGEON, 1, EASY);
        ASSERT_TRUE(mission);
    }

    void setQuest(size_t number, QUEST_STATUS status, int count) const {
        const auto quest = questsOf(*mission)[number];
        quest->status = status;
        quest->count = count;
    }
    ChapterRewardScript* open() {
        player.touch("WorldUI/Mission");
        World::run(30);
        Object* panel = player.shown("ChapterMission");
        return panel ? panel->component<ChapterRewardScript>() : nullptr;
    }
    static std::vector<ChapterMissionSlot*> slots(const ChapterRewardScript& panel) {
        return panel.object().allBelow<ChapterMissionSlot>();
    }
};

TEST_F(ChapterMissionTest, LightsALampForEachQuestThatIsDone) {
    const struct {
        std::array<QUEST_STATUS, 4> quests;
        int lit;
    } cases[] = {{{COMPLETED, IN_PROGRESS, FINISH, COMPLETED}, 3},
                 {{COMPLETED, COMPLETED, FINISH, COMPLETED}, 4},
                 {{IN_PROGRESS, IN_PROGRESS, IN_PROGRESS, IN_PROGRESS}, 0}};
    for (auto& [quests, lit] : cases) {
        for (size_t i = 0; i < 4; i++) setQuest(i, quests[i], 0);
        box->CalculatValue();
        for (int i = 0; i < 4; i++) EXPECT_EQ(box->NumbersOn[i]->isActive(), i < lit) << lit << " done, lamp " << i;
        EXPECT_EQ(box->BoxUnLock->isActive(), lit == 4);
        EXPECT_EQ(box->BoxLock->isActive(), lit != 4);
        const Vector3 before = box->BoxLock->parent()->transform().localScale();
        World::run(10);
        EXPECT_EQ(box->BoxLock->parent()->transform().localScale().x != before.x, lit == 4)
            << "only a full chest pulses";
    }
}

TEST_F(ChapterMissionTest, CountsWhatThePlayerHasDoneInTheTown) {
    for (size_t i = 0; i < 4; i++) setQuest(i, IN_PROGRESS, 0);
    box->CalculatValue();
    Object& map = WorldMapScript::GetWorldInfo()->object();
    map.hide();
    setQuest(2, COMPLETED, 0);
    map.show();
    World::run(2);
    EXPECT_TRUE(box->NumbersOn[0]->isActive());
}

TEST_F(ChapterMissionTest, IsMarkedUntilThePlayerHasSeenIt) {
    mission->status = IN_PROGRESS;
    const WorldInfoScript& map = *WorldMapScript::GetWorldInfo();
    for (const bool isNew : {true, false}) {
        box->CalculatValue();
        EXPECT_EQ(map.chapterRewardNew->isActive(), isNew);
        ASSERT_TRUE(open());
        player.touch("ChapterMission/Close");
        World::run(60);
    }
}

TEST_F(ChapterMissionTest, GivesTheRewardOnce) {
    ChapterRewardScript* panel = open();
    ASSERT_TRUE(panel);
    EXPECT_EQ(slots(*panel).size(), 4u);
    EXPECT_EQ(panel->slot[2]->rewardType, REWARD_TYPE::CASH);
    EXPECT_EQ(panel->slot[0]->rewardType, REWARD_TYPE::RARE_SCROLL);
    World::run(120);
    for (auto* slot : slots(*panel)) EXPECT_TRUE(slot->missionClearObject->isActive());
    EXPECT_EQ(UserDataManager::Instance->GetQuestFirstView().size(), 4u);
    EXPECT_EQ(PlayerPrefsScript::GetInt("CHAPTER_REWARD_1", 0), 1);

    player.touch("ChapterMission/Receive");
    player.touch("RewardPopup/Ok");
    EXPECT_TRUE(player.until([&] { return !player.shown("ChapterMission"); }));
    World::run(30);
    EXPECT_FALSE(player.shown("Mission")) << "the act has no other mission";
}

TEST_F(ChapterMissionTest, SaysSoIfTheRewardIsRefused) {
    ChapterRewardScript* panel = open();
    ASSERT_TRUE(panel);
    UserDataManager& user = *UserDataManager::Instance;
    // The reward is taken on another device, so the request of the panel will be refused.
    const auto other = user.start(user.quests().GetChapterReward(mission->id, {}));
    ASSERT_TRUE(player.until([&] { return !other.isRunning(); }));
    const BoxScript boxes;
    panel->OnRecieveReward();
    EXPECT_TRUE(player.until([&] { return !boxes.shown.empty(); }));
    ASSERT_EQ(boxes.shown.size(), 1u);
    EXPECT_EQ(boxes.shown[0].text, "Error_Refused");
    EXPECT_FALSE(player.shown("RewardPopup"));
}

TEST_F(ChapterMissionTest, ShowsWhatIsThereAndKeepsTheRewardUntilAllIsDone) {
    UserDataManager::Instance->questInfos->remove(questsOf(*mission)[1]->id);
    mission->status = IN_PROGRESS;
    const ChapterRewardScript* panel = open();
    ASSERT_TRUE(panel);
    EXPECT_EQ(slots(*panel).size(), 3u);
    EXPECT_FALSE(panel->chapterRewardBtn->isEnabled());
}

TEST_F(ChapterMissionTest, RefusesMoreThanThePlayerCanCarry) {
    UserInfo& user = *UserDataManager::Instance->userinfo;
    ChapterRewardScript* panel = open();
    ASSERT_TRUE(panel);
    BoxScript boxes;
    user.gold = 99'999'999 - 3'000 + 1;
    panel->OnRecieveReward();
    World::run(5);
    ASSERT_EQ(boxes.shown.size(), 1u);
    EXPECT_EQ(boxes.shown[0].text, "Text_Exceed_UserGold");
    EXPECT_FALSE(player.shown("RewardPopup"));
    user.gold--;
    panel->OnRecieveReward();
    EXPECT_TRUE(player.until([&] { return player.shown("RewardPopup") != nullptr; }));
    EXPECT_EQ(boxes.shown.size(), 1u);
}

TEST_F(ChapterMissionTest, LeadsToTheFirstStageWithTheMonster) {
    const struct {
        int count;
        const char* question;
        bool refuses;
    } cases[] = {{5, nullptr, false}, {20, "Text_MissionCompletedGo", true}, {20, "Text_MissionCompletedGo", false}};
    for (auto& [count, question, refuses] : cases) {
        setQuest(0, count < 20 ? IN_PROGRESS : COMPLETED, count);
        const ChapterRewardScript* panel = open();
        ASSERT_TRUE(panel);
        BoxScript boxes([refuses = refuses](const BoxText&) { return !refuses; });
        slots(*panel)[0]->OnOpenStage();
        World::run(60);
        ASSERT_EQ(boxes.shown.size(), question ? 1u : 0u);
        if (question) EXPECT_EQ(boxes.shown[0].text, question);
        EXPECT_EQ(player.shown("ChapterMission") != nullptr, refuses);
        const Object* stage = player.shown("EnterGamePanel");
        ASSERT_EQ(stage != nullptr, !refuses);
        if (stage)
            EXPECT_NE(stage->component<BattleEnterInfoScript>()->stageTitle->text.find("1-1"), std::string::npos);
        player.touch(refuses ? "ChapterMission/Close" : "EnterGamePanel/Close");
        World::run(30);
    }
}

TEST_F(ChapterMissionTest, TellsThatTheStageIsNotOpen) {
    auto& acts = *UserDataManager::Instance->GetActInfos(WORLD_TYPE::DUNGEON);
    const auto* progress = acts.find(UserDataManager::GetActKey(WORLD_TYPE::DUNGEON, 1, EASY));
    for (int stage = 2; stage <= 8; stage++) (*progress)->stageInfos.remove(std::to_string(stage));
    const ChapterRewardScript* panel = open();
    ASSERT_TRUE(panel);
    BoxScript boxes;
    slots(*panel)[1]->OnOpenStage(); // the monster of this quest appears only in stage 1-8, which is locked
    World::run(10);
    ASSERT_EQ(boxes.shown.size(), 1u);
    EXPECT_NE(boxes.shown[0].text.find("1-8"), std::string::npos) << boxes.shown[0].text;
    EXPECT_FALSE(player.shown("EnterGamePanel"));
}

// Pretends that the battle has completed the first quest of the mission.
TEST(ChapterMissionResultTest, ShowsTheMissionAndLeadsToAStage) {
    Journey player;
    player.choose(WORLD_TYPE::DUNGEON, 1, 2);
    player.setOut();
    UserDataManager& user = *UserDataManager::Instance;
    for (auto& [id, quest] : *user.questInfos)
        if (quest->proto_id == 1011) user.completedQuestInfos.push_back(quest);
    Ref<ChapterRewardScript> panel;
    ASSERT_TRUE(player.until([&] {
        if (const ResultScript* result = ResultScript::Current.get(); result && !player.closeNotice())
            panel = result->object().below<ChapterRewardScript>();
        return panel.get() != nullptr;
    }));
    World::run(60);
    tap(*panel->object().below<ChapterMissionSlot>()->object().find("Go"));
    player.touch("MessagePopup/Quit");
    EXPECT_TRUE(player.until([&] { return player.shown("EnterGamePanel") != nullptr; }));
    EXPECT_FALSE(panel);
    player.touch("EnterGamePanel/Close");
    player.fight();
    player.goHome();
}

struct MissionAfterAFight : ChapterMissionTest {
    // With the next victory all heroes reach their highest level, which a box reports.
    static void letHeroesGrowUp() {
        for (auto& [id, hero] : *UserDataManager::Instance->charInfo) {
            hero->level = hero->MAX_LEVEL() - 1;
            hero->exp = hero->MAX_EXP() - 1;
        }
    }
    // Fights a battle, and then reports the first quest of act `actOfTask` as just completed. 0: reports no quest.
    static void fight(int actOfTask, bool wins = true, WORLD_TYPE world = WORLD_TYPE::DUNGEON) {
        UserDataManager& user = *UserDataManager::Instance;
        UnfairFight::enter(world);
        while (UnfairFight::goesOn(wins)) World::run(1);
        user.completedQuestInfos.clear();
        if (actOfTask != 0) {
            const auto done = questsOf(*user.GetCpaterRewardQuestCurrent(WORLD_TYPE::DUNGEON, actOfTask, EASY))[0];
            user.completedQuestInfos = {make<QuestInformation>(*done)}; // a copy, since a server sends new records
        }
    }
    static bool opens(const char* answer = "MessagePopup/Retry") {
        const auto isOpen = [] {
            const auto* panel = findAny<ChapterRewardScript>();
            return panel && panel->object().isActive();
        };
        for (int i = 0; i < 60 && !isOpen(); i++) {
            World::run(20);
            if (Object* button = Journey::pressable(answer)) tap(*button);
            else Journey::closeNotice();
        }
        return isOpen();
    }
    static bool opensAfterVictory(int actOfTask = 0) {
        fight(actOfTask);
        return opens();
    }
};

TEST_F(MissionAfterAFight, OpensForItsAct) { EXPECT_TRUE(opensAfterVictory(1)); }

// A battle can also complete a quest of another act. The panel of that act's mission opens only if all quests of the
// mission are completed.
TEST_F(MissionAfterAFight, OpensForAnotherActOnlyWhenAllOfItIsDone) {
    mission = UserDataManager::Instance->GetCpaterRewardQuestCurrent(WORLD_TYPE::DUNGEON, 2, EASY);
    setQuest(1, IN_PROGRESS, 0);
    EXPECT_FALSE(opensAfterVictory(2));
    player.goHome();
    setQuest(1, COMPLETED, 1);
    ASSERT_TRUE(opensAfterVictory(2));
    const std::string title = findAny<ChapterRewardScript>()->stageNameLabel->text;
    EXPECT_NE(title.find(localized("Text_StageName_Act_2")), std::string::npos) << title;
    World::run(60);
    player.touch("ChapterMission/Receive");
    player.touch("RewardPopup/Ok");
    EXPECT_FALSE(UserDataManager::Instance->GetCpaterRewardQuestCurrent(WORLD_TYPE::DUNGEON, 2, EASY));
}

TEST_F(MissionAfterAFight, TheRewardOfAnotherActHidesNoTaskOfThisOne) {
    setQuest(1, IN_PROGRESS, 0);
    fight(2);
    UserDataManager::Instance->completedQuestInfos.push_back(questsOf(*mission)[0]);
    ASSERT_TRUE(opens());
    player.touch("ChapterMission/Close");
    EXPECT_TRUE(player.until([] { return Journey::shown("QuestCompletePanel"); }));
}

static Task<> doTaskLate() {
    UserDataManager& user = *UserDataManager::Instance;
    const auto act = user.GetCpaterRewardQuestCurrent(WORLD_TYPE::DUNGEON, 1, EASY);
    const bool isLate = Journey::shown("Next"); // the result screen shows this button after its animation
    if (act && isLate && user.completedQuestInfos.empty()) user.completedQuestInfos = {questsOf(*act)[0]};
    co_return;
}

// The server may report the completed quest only after the result screen has appeared. The mission's panel must still
// open.
TEST_F(MissionAfterAFight, OpensAlsoIfATaskIsDoneOnlyWhenItAsks) {
    fight(0);
    const Guard answersSoon([] { UserDataManagerStandalone::latency = {}; });
    UserDataManagerStandalone::latency = doTaskLate;
    EXPECT_TRUE(opens());
}

TEST_F(MissionAfterAFight, WaitsForTheNextVictoryWhenAnotherBoxOpens) {
    letHeroesGrowUp();
    EXPECT_FALSE(opensAfterVictory(1));
    player.goHome();
    letHeroesGrowUp();
    EXPECT_TRUE(opensAfterVictory()) << "it waits for one box only";
    player.touch("ChapterMission/Close");
    player.goHome();
    EXPECT_FALSE(opensAfterVictory()) << "once is enough";
}

TEST_F(MissionAfterAFight, WaitsForTheNextVictoryAfterADefeat) {
    for (const bool isSeries : {false, true}) {
        fight(1, false);
        setBattleRepeated(isSeries);
        EXPECT_FALSE(opens()) << "it would lie over the advice";
        player.goHome();
        EXPECT_TRUE(opensAfterVictory());
        player.touch("ChapterMission/Close");
        player.goHome();
    }
}

// An arena fight pays gold, and can complete the quest that counts gold. The mission's panel still opens only after the
// next victory in the story.
TEST_F(MissionAfterAFight, WaitsForTheNextVictoryAfterAnArenaFight) {
    fight(1, true, WORLD_TYPE::ARENA_OFFENSE);
    EXPECT_FALSE(opens());
    player.touch("ArenaResult/Exit");
    EXPECT_TRUE(player.until(Journey::isInLobby));
    EXPECT_TRUE(opensAfterVictory());
}

Task<> answerLate() { co_await realSeconds(0.5); }

TEST_F(MissionAfterAFight, WaitsForTheNextVictoryWhenABoxLeadsToTheTown) {
    const Guard answersSoon([] { UserDataManagerStandalone::latency = {}; });
    auto& user = static_cast<UserDataManagerStandalone&>(*UserDataManager::Instance);
    for (auto& [id, hero] : *user.charInfo) {
        hero->vnum -= hero->vnum % 10;
        hero->trans_level = 0;
        hero->star_rate = 4;
    }
    letHeroesGrowUp();
    const auto hero = ownHero(Journey::party()->Get(0));
    fight(1);
    const auto fan = user.CreateHero(hero->vnum, 4);
    fan->level = fan->MAX_LEVEL();
    UserDataManagerStandalone::latency = answerLate;
    // The player agrees to promote a hero. This leads to the town, so the mission's panel does not open yet.
    EXPECT_FALSE(opens("MessagePopup/Quit"));
    EXPECT_TRUE(Journey::until([&] { return !ownHero(fan->id); }));
    EXPECT_TRUE(opensAfterVictory());
}

TEST_F(MissionAfterAFight, IsNotNewAgainWhileTasksAreLeft) {
    ASSERT_TRUE(open());
    player.touch("ChapterMission/Close");
    setQuest(1, IN_PROGRESS, 0);
    letHeroesGrowUp();
    EXPECT_FALSE(opensAfterVictory(1));
    mission->status = IN_PROGRESS;
    EXPECT_FALSE(WorldInfoScript::CheckChapterRewardNew(mission));
}

} // namespace
} // namespace game
