#include <array>

#include "client/battle_ui/before/BattleEnterInfoScript.h"
#include "client/items/RewardSlot.h"
#include "client/records/LobbyRecords.h"
#include "client/records/QuestInformation.h"
#include "client/records/UserInfo.h"
#include "client/story/ChapterMissionSlot.h"
#include "client/story/ChapterMissions.h"
#include "client/story/ChapterRewardScript.h"
#include "client/story/RewardSummaryScript.h"
#include "client/story/WorldInfoScript.h"
#include "client/ui/MessageBox.h"
#include "tests/client/journey/UnfairFight.h"

namespace game {
namespace {

using enum DUNGEON_DIFFICULTY;
using enum QUEST_STATUS;

// The first act's mission wants 20 slimes, their king, gold, and the act's last stage.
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
    slots(*panel)[1]->OnOpenStage(); // the king lives in the last stage
    World::run(10);
    ASSERT_EQ(boxes.shown.size(), 1u);
    EXPECT_NE(boxes.shown[0].text.find("1-8"), std::string::npos) << boxes.shown[0].text;
    EXPECT_FALSE(player.shown("EnterGamePanel"));
}

// The battle has completed the first quest.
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

// The same monsters also count for other acts.
struct MissionAfterAFight : ChapterMissionTest, testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(Acts, MissionAfterAFight, testing::Values(1, 2));

TEST_P(MissionAfterAFight, OpensOnlyForItsAct) {
    UserDataManager& user = *UserDataManager::Instance;
    const int act = GetParam();
    const auto finished = questsOf(*user.GetCpaterRewardQuestCurrent(WORLD_TYPE::DUNGEON, act, EASY))[0];
    ASSERT_TRUE(finished);
    UnfairFight::enter(WORLD_TYPE::DUNGEON); // 1-1
    while (UnfairFight::goesOn(true)) World::run(30);
    user.completedQuestInfos = {make<QuestInformation>(*finished)}; // a server sends all records anew
    const auto isOpen = [] {
        const auto* panel = findAny<ChapterRewardScript>();
        return panel && panel->object().isActive();
    };
    for (int i = 0; i < 60 && !isOpen(); i++) {
        World::run(20);
        Journey::closeNotice();
    }
    EXPECT_EQ(isOpen(), act == 1);
}

} // namespace
} // namespace game
