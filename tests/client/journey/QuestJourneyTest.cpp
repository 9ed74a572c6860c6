#include "client/data/Quests.h"
#include "client/events/QuestList.h"
#include "client/model/LobbyMenu.h"
#include "client/records/EventRecords.h"
#include "client/records/QuestInformation.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "engine/base/Text.h"
#include "tests/client/journey/Journey.h"

using namespace game;

// Returns how many rewards can be taken in a tab. NONE: in all tabs, without missions, which have a panel of their own.
static int ready(QUEST_CATEGORY category) {
    int count = 0;
    for (auto& [id, quest] : *UserDataManager::Instance->questInfos) {
        const auto row = quest->proto();
        const bool isThere =
            category == QUEST_CATEGORY::NONE ? row->category != QUEST_CATEGORY::MISSION : row->category == category;
        if (isThere && quest->status == QUEST_STATUS::COMPLETED) count++;
    }
    return count;
}

static int paidCrystals() {
    int sum = 0;
    for (auto& [id, quest] : *UserDataManager::Instance->questInfos) {
        const auto row = quest->proto();
        if (quest->status != QUEST_STATUS::FINISH) continue;
        if (row->reward_0_type == REWARD_TYPE::CASH) sum += toIntOr(row->reward_0_value_0, 0);
        if (row->reward_1_type == REWARD_TYPE::CASH) sum += toIntOr(row->reward_1_value_0, 0);
        if (row->reward_2_type == REWARD_TYPE::CASH) sum += toIntOr(row->reward_2_value_0, 0);
    }
    return sum;
}

static void takeAll(const std::string& screen, QUEST_CATEGORY category) {
    if (ready(category) == 0) return;
    Journey::touch(screen + "/All");
    const auto isOpen = [](const char* box) { return Journey::shown(box) != nullptr; };
    ASSERT_TRUE(Journey::until([&] { return isOpen("Reward") || isOpen("RewardPopup"); }));
    // The window "Reward" shows the reward of a single quest, "RewardPopup" the rewards of several quests.
    Journey::touch(isOpen("Reward") ? "Reward/Ok" : "RewardPopup/Ok");
    World::run(30);
    EXPECT_EQ(ready(category), 0) << "some are followed by the next one, which is reached already";
}

TEST(QuestJourney, CollectsAllThatIsReadyAfterTenStages) {
    Journey player;
    player.choose(WORLD_TYPE::DUNGEON, 1, 1);
    for (int battle = 1; battle <= 10 && !HasFailure(); battle++) {
        if (battle > 1) player.touch("Next");
        player.setOut();
        player.fight();
    }
    player.touch("Town");
    ASSERT_TRUE(player.until(Journey::isInLobby));
    EXPECT_GT(ready(QUEST_CATEGORY::NONE), 4);
    const int before = UserDataManager::Instance->userinfo->cash;

    player.touch("Quests");
    const std::pair<const char*, QUEST_CATEGORY> tabs[] = {{"Quest/Daily", QUEST_CATEGORY::DAILY},
                                                           {"Quest/Weekly", QUEST_CATEGORY::WEEKLY},
                                                           {"Quest/Story", QUEST_CATEGORY::SCENARIO},
                                                           {"Quest/Deeds", QUEST_CATEGORY::ACHIEVEMENT}};
    for (auto& [tab, category] : tabs) {
        player.touch(tab);
        World::run(30);
        takeAll("Quest", category);
    }
    player.touch("Quest/Close");
    player.touch("Festival");
    takeAll("FestivalPanel", QUEST_CATEGORY::FESTIVAL);
    player.touch("FestivalPanel/Close");
    EXPECT_EQ(ready(QUEST_CATEGORY::NONE), 0);
    EXPECT_EQ(UserDataManager::Instance->userinfo->cash, before + paidCrystals());
    player.touch("SetOut"); // the town must take touches again
}

// A notice over the result leads to a quest's reward. The notice must wait while the player looks at his heroes.
TEST(QuestJourney, TakesARewardOnTheResultOfABattle) {
    Journey player;
    player.choose(WORLD_TYPE::DUNGEON, 1, 4);
    player.setOut();
    player.fight();
    ASSERT_TRUE(player.until([] { return Journey::pressable("QuestCompletePanel/Take"); }));
    player.touch("Result/Inventory");
    World::run(6 * 60);
    ASSERT_TRUE(Journey::pressable("QuestCompletePanel/Take"));
    EXPECT_FALSE(Journey::reaches(*Journey::pressable("QuestCompletePanel/Take")));
    player.touch("NewInventory/Back");
    const ECurrentMenu before = LobbyMenu::current;
    player.touch("QuestCompletePanel/Take");
    player.touch("Quest/Receive");
    player.touch("Reward/Ok");
    EXPECT_EQ(ready(QUEST_CATEGORY::SCENARIO), 0);

    UserDataManager& user = *UserDataManager::Instance;
    user.userinfo->level = 1;
    auto& tasks = *player.shown("Quest")->component<QuestList>();
    for (auto& [id, quest] : *user.questInfos)
        if (quest->proto() && quest->proto()->shortcut_type == QUEST_SHORTCUT::EXAM) {
            quest->status = QUEST_STATUS::IN_PROGRESS;
            tasks.OnDetailInfoForQuest(quest);
        }
    LobbyMenu::current = ECurrentMenu::Town;
    tasks.OnSelectedShortcut(); // the tower is still closed
    EXPECT_EQ(LobbyMenu::current, ECurrentMenu::Town);
    player.touch("MessagePopup/Quit");

    tasks.start(tasks.CheckInventory(SLOT_TYPE::HERO));
    ASSERT_TRUE(player.until([] { return Journey::pressable("MessagePopup/Quit"); }));
    EXPECT_FALSE(Journey::pressable("MessagePopup/Retry")) << "it offers a way that is not there";
    player.touch("MessagePopup/Quit");
    player.touch("Quest/Close");
    EXPECT_EQ(LobbyMenu::current, before) << "the lobby would open the quests again";
    player.touch("Next");
}

TEST(QuestJourney, LeadsFromTheResultToTheQuestsOfTheLobby) {
    Journey player;
    player.choose(WORLD_TYPE::DUNGEON, 1, 4);
    player.setOut();
    player.fight();
    player.touch("QuestCompletePanel/Home");
    player.touch("Quest/Receive"); // the quest screen has opened at the tab with this quest
    player.touch("Reward/Ok");
    EXPECT_EQ(ready(QUEST_CATEGORY::SCENARIO), 0);
    player.touch("Quest/Close");
    player.touch("SetOut");
}

TEST(QuestJourney, GreetsThePlayerWithTheAttendanceBookOnce) {
    Journey player;
    Greetings::areOn = true;
    UserDataManager::Instance->serverLockInfo->bURLLink = false; // no notices
    UtilFunctions::GetWorldMapScript()->ReturnMap();
    player.touch("AttendancePanel/Gift"); // opens the list of attendance gifts
    player.touch("Sheet/Close");
    player.touch("AttendancePanel/Close");
    World::run(60);
    UtilFunctions::GetWorldMapScript()->ReturnMap();
    World::run(120);
    EXPECT_FALSE(Journey::shown("AttendancePanel"));
}

TEST(QuestJourney, BeginsTheNewDayInTheTown) {
    Journey player;
    LobbyMenu::questCategory = QUEST_CATEGORY::DAILY;
    player.touch("Quests");
    player.touch("Quest/Receive");
    player.touch("Reward/Ok");
    player.touch("Quest/Close");
    UserDataManager& user = *UserDataManager::Instance;
    EXPECT_EQ(ready(QUEST_CATEGORY::DAILY), 0);
    user.attendanceInfomation->new_event = false;
    user.serverLockInfo->bURLLink = false; // no notices
    Greetings::areOn = true;
    DateTime::setClock(DateTime::localNow().addDays(1));
    player.touch("AttendancePanel/Close");
    EXPECT_EQ(user.attendanceInfomation->progression, 2);
    EXPECT_EQ(ready(QUEST_CATEGORY::DAILY), 1);
    DateTime::setClock({});
}
