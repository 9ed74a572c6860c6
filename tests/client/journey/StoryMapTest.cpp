#include "client/battle/PlayerController.h"
#include "client/battle_ui/before/BattleEnterInfoScript.h"
#include "client/records/LobbyRecords.h"
#include "client/records/UserInfo.h"
#include "client/story/StageMark.h"
#include "client/story/WorldInfoScript.h"
#include "client/story/WorldMapGrid.h"
#include "client/story/WorldMapRailContainer.h"
#include "client/ui/MessageBox.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Toggle.h"
#include "tests/client/journey/Journey.h"

namespace game {
namespace {

using enum DUNGEON_DIFFICULTY;

struct StoryMapTest : testing::Test {
    Journey player;
    WorldInfoScript* panel = nullptr;
    WorldMapGrid* map = nullptr;

    void SetUp() override {
        player.touch("SetOut");
        panel = WorldMapScript::GetWorldInfo();
        map = WorldMapScript::GetWorldMap()->below<WorldMapGrid>();
        ASSERT_TRUE(panel && map);
        World::run(30);
    }

    void chapter(const char* name) const {
        Toggle& choice = World::make(name).add<Toggle>();
        choice.set(true);
        panel->OnChapterToggle(&choice);
        choice.object().destroy();
    }

    void drag(float pixels, int frames, Vector2 from = {640, 200}) {
        Input::feedPointer(from);
        Input::feedButton(true);
        World::run(2);
        for (int i = 1; i <= frames; i++) {
            Input::feedPointer(from + Vector2{pixels * static_cast<float>(i) / static_cast<float>(frames), 0});
            World::frame(1.0 / 60);
        }
        Input::feedButton(false);
        World::run(120);
    }

    static void forget(int act, int fromStage) { // as if the player had not got that far
        auto& acts = *UserDataManager::Instance->GetActInfos(WORLD_TYPE::DUNGEON);
        const auto* progress = acts.find(UserDataManager::GetActKey(WORLD_TYPE::DUNGEON, act, EASY));
        for (int stage = fromStage; stage <= 8; stage++) (*progress)->stageInfos.remove(std::to_string(stage));
    }
    static Shared<StageInfo> stage(int act, int stage) {
        return UserDataManager::Instance->GetStageInfo(WORLD_TYPE::DUNGEON, act, stage, EASY);
    }
};

TEST_F(StoryMapTest, LeadsFromTheTownToAStageAndBack) {
    player.touch("1_5");
    const Object* popup = player.shown("EnterGamePanel");
    ASSERT_TRUE(popup);
    EXPECT_NE(popup->component<BattleEnterInfoScript>()->stageTitle->text.find("1-5"), std::string::npos);
    player.touch("EnterGamePanel/Close");
    player.touch("WorldUI/Back");
    EXPECT_TRUE(player.until([&] { return player.shown("Town") && !player.shown("World"); }));
}

TEST_F(StoryMapTest, OpensTheNextStageFromItsSign) {
    forget(1, 6);
    stage(1, 5)->clear = false;
    forget(2, 1);
    map->Initialize(false);
    World::run(3);
    const Object* sign = findObject("1_5")->find("Sign");
    ASSERT_TRUE(sign);
    drag(-260, 8, Touches::screenRect(*sign->below<Area>()).centre());
    EXPECT_EQ(panel->ACT(), 2) << "the map can be moved by the sign, too";
    EXPECT_FALSE(player.shown("EnterGamePanel"));
    drag(260, 8);
    player.touch("1_5/Next/Sign");
    const Object* popup = player.shown("EnterGamePanel");
    ASSERT_TRUE(popup);
    EXPECT_NE(popup->component<BattleEnterInfoScript>()->stageTitle->text.find("1-5"), std::string::npos);
}

TEST_F(StoryMapTest, FollowsTheFinger) {
    drag(-260, 8);
    EXPECT_EQ(panel->ACT(), 2) << "a fast drag to the left brings in the next act";
    drag(-30, 60);
    EXPECT_EQ(panel->ACT(), 2) << "a slow one returns";
    drag(260, 8);
    EXPECT_EQ(panel->ACT(), 1);
    drag(400, 8);
    EXPECT_EQ(panel->ACT(), 1) << "there is nothing before the first act";
    EXPECT_FALSE(player.shown("EnterGamePanel"));
    EXPECT_FALSE(player.pressable("Acts/Left"));
    player.touch("Acts/Right");
    EXPECT_TRUE(player.pressable("Acts/Left"));
}

TEST_F(StoryMapTest, KeepsThePlaceInTheRowWhenTheChapterChanges) {
    const struct {
        int act, next;
    } cases[] = {{1, 6}, {3, 8}, {5, 8}};
    for (auto [act, next] : cases) {
        map->SetCurrentAct(act);
        chapter("Chapter_2");
        EXPECT_EQ(panel->ACT(), next);
        EXPECT_TRUE(player.until([&] { return player.shown("NextChapter") != nullptr; })) << "there is a way back";
        player.touch("NextChapter");
        EXPECT_EQ(panel->CHAPTER(), 1);
    }
    World::run(3);
    EXPECT_FALSE(player.shown("NextChapter")) << "no other chapter has stages";
}

TEST_F(StoryMapTest, LeavesTheLobbysBarInReach) {
    player.touch("Settings");
    EXPECT_TRUE(player.until([&] { return player.shown("OptionPanel") != nullptr; }));
}

TEST_F(StoryMapTest, OpensWithTheChoiceOfTheLastVisit) {
    PlayerPrefsScript::SetInt("LastAct", 7);
    PlayerPrefsScript::SetInt("LastDifficult", static_cast<int>(HARD));
    map->Initialize(true);
    EXPECT_EQ(panel->CHAPTER(), 2);
    EXPECT_EQ(panel->ACT(), 7);
    std::string lit;
    for (auto& toggle : panel->difficultyToggles)
        if (toggle->isOn()) lit += toggle->object().name();
    EXPECT_EQ(lit, "Choice_Hard");
}

TEST_F(StoryMapTest, OpensOnANewDeviceWhereTheStoryGoesOn) {
    stage(3, 4)->clear = false;
    PlayerPrefsScript::DeleteKey("LastAct");
    map->Initialize(true);
    EXPECT_EQ(panel->ACT(), 3);
}

TEST_F(StoryMapTest, OpensFromTheTownAtTheStageThatTheButtonNames) {
    stage(3, 4)->clear = false;
    player.touch("Choice_Hard");
    EXPECT_EQ(panel->ACT(), 1);
    player.touch("WorldUI/Back");
    player.touch("SetOut");
    EXPECT_TRUE(player.until([&] { return player.shown("World"); }));
    panel = WorldMapScript::GetWorldInfo(); // the town has released the old map
    EXPECT_EQ(panel->ACT(), 3);
    EXPECT_EQ(panel->DIFFICULT(), EASY);
}

TEST_F(StoryMapTest, ListsTheStagesOfHellOnlyThere) {
    player.touch("Choice_Hell");
    player.touch("1_1");
    World::run(30);
    EXPECT_TRUE(player.shown("HellDungeon"));
    EXPECT_FALSE(player.shown("EnterGamePanel"));
    player.touch("Choice_Easy");
    World::run(30);
    EXPECT_FALSE(player.shown("HellDungeon"));
}

TEST_F(StoryMapTest, ShowsHowFarThePlayerIs) {
    forget(1, 6);
    stage(1, 5)->clear = false;
    forget(2, 1);
    map->Initialize(false);
    World::run(3);
    auto look = [](const char* name) { return findObject(name)->component<StageMark>(); };
    EXPECT_TRUE(look("1_4")->done->isShown());
    EXPECT_TRUE(look("1_5")->next->isShown());
    EXPECT_TRUE(look("1_6")->locked->isShown());
    const WorldMapRailContainer* first = map->worldMapActs[0]->component<WorldMapRailContainer>();
    EXPECT_EQ(first->cursor->parent()->name(), "Stage5");
    const PlayerController* leader = nullptr;
    ASSERT_TRUE(player.until([&] { return (leader = first->cursor->below<PlayerController>()); }));
    World::run(3);
    EXPECT_NEAR(leader->transform().localScale().y, 0.62f, 0.01f);
    player.touch("1_6");
    EXPECT_FALSE(player.shown("EnterGamePanel"));

    const WorldMapRailContainer* second = map->worldMapActs[1]->component<WorldMapRailContainer>();
    EXPECT_TRUE(second->CLOSED());
    EXPECT_TRUE(second->closed_object->isShown());
}

TEST_F(StoryMapTest, KeepsTheNameOfTheNextStageClearOfTheBoxes) {
    forget(2, 1);
    for (int next : {8, 2}) {
        forget(1, next + 1);
        stage(1, next)->clear = false;
        map->Initialize(false);
        World::run(3);
        const Widget& sign = *findObject(format("1_{0}", next))->component<StageMark>()->sign;
        for (const char* name : {"Drops", "Mission"}) {
            const Widget& box = *findPath(format("WorldUI/{0}", name))->component<Widget>();
            EXPECT_FALSE(Touches::screenRect(sign).meets(Touches::screenRect(box))) << "1-" << next << ", " << name;
        }
    }
}

TEST_F(StoryMapTest, TellsOfEachNewActOnce) {
    stage(2, 1)->bNewStage = stage(3, 1)->bNewStage = stage(3, 2)->bNewStage = true;
    stage(2, 1)->clear = stage(3, 1)->clear = false;
    map->Initialize(false);
    for (int act : {2, 3}) {
        World::run(30);
        EXPECT_EQ(MessageBox::waitCount, 1) << "act " << act;
        player.touch("MessagePopup/Quit");
    }
    World::run(30);
    EXPECT_EQ(panel->ACT(), 3) << "it turns to the new act";
    stage(2, 1)->bNewStage = stage(2, 1)->clear = true; // stage 2-1 is already won, so act 2 is no longer announced
    map->Initialize(false);
    World::run(30);
    EXPECT_EQ(MessageBox::waitCount, 0);
}

} // namespace
} // namespace game
