#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Levels.h"
#include "client/data/Quests.h"
#include "client/data/UtilTexts.h"
#include "client/events/AttendanceScript.h"
#include "client/events/AttendanceSlotScript.h"
#include "client/events/FestivalEventDayToggleScript.h"
#include "client/events/FestivalEventScript.h"
#include "client/events/NewbieAttendanceScript.h"
#include "client/events/QuestCompleteScript.h"
#include "client/events/QuestDetailSlot.h"
#include "client/events/QuestInfoScript.h"
#include "client/events/QuestInfoSlot.h"
#include "client/events/QuestRewardPopup.h"
#include "client/items/CommonRewardPopup.h"
#include "client/items/RewardSlot.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/EventRecords.h"
#include "client/records/Party.h"
#include "client/records/QuestInformation.h"
#include "client/records/RewardInfo.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Text.h"
#include "engine/widgets/Anchors.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Label.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Panel.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Sprite.h"
#include "engine/widgets/Toggle.h"
#include "tests/client/emulation/NewAccount.h"
#include "tests/client/emulation/RealScreen.h"

using namespace game;

namespace {

struct Noon {
    Noon() { DateTime::setClock(DateTime(2026, 12, 23, 12)); }
    ~Noon() { DateTime::setClock({}); }
};

struct QuestScreen : Noon, RealScreen {
    QuestScreen() {
        LobbyMenu::questCategory = QUEST_CATEGORY::NONE;
        PlayerPrefsScript::DeleteKey("FESTIVAL_DAY");
    }

    Shared<QuestInformation> quest(int proto_id) const {
        for (auto& [id, quest] : *player.questInfos)
            if (quest->proto_id == proto_id) return quest;
        return nullptr;
    }
    void complete(std::initializer_list<int> quests) const {
        for (int proto_id : quests) quest(proto_id)->status = QUEST_STATUS::COMPLETED;
    }
    template <class Screen>
    static std::string listed(const Screen& screen) {
        std::string text;
        for (auto& quest : screen.currentQuestInfos) text += std::to_string(quest->proto_id) + " ";
        return text;
    }
    // Returns the open pop-ups with rewards.
    static std::vector<Object*> rewards() {
        std::vector<Object*> open;
        for (Object* object : activeObjects())
            if (object->component<QuestRewardPopup>()) open.push_back(object);
        return open;
    }
    static void confirm() { tap(*rewards().back()->find("Ok")); }
};

} // namespace

TEST_F(QuestScreen, PaysATaskOnce) {
    auto& screen = open<QuestInfoScript>("Quest");
    EXPECT_TRUE(listed(screen).starts_with("201 ")); // 201 is the login, the only quest that is done
    const int keys = player.userinfo->dungeonCost;
    auto& row = *screen.view->rowAt(0)->component<QuestInfoSlot>();
    EXPECT_TRUE(row.newObj->isShown() && row.slotSelected->isShown());
    tap(*row.clearObj);
    screen.OnReceive(&row); // a second press while the answer is on its way
    wait(1);
    ASSERT_EQ(rewards().size(), 1u);
    EXPECT_EQ(player.userinfo->dungeonCost, keys + 10);
    confirm();
    EXPECT_TRUE(rewards().empty());
    EXPECT_TRUE(listed(screen).ends_with(" 201 "));
    EXPECT_TRUE(screen.allReceiveDisable->isShown());
    EXPECT_FALSE(screen.detailSlot->receiveButton->isShown());
}

TEST_F(QuestScreen, MarksTasksUntilTheyWereListed) {
    auto& screen = open<QuestInfoScript>("Quest");
    for (const bool isNew : {true, false}) {
        EXPECT_EQ(screen.view->rowAt(1)->component<QuestInfoSlot>()->newObj->isShown(), isNew); // a quest in progress
        EXPECT_EQ(screen.scenarioNewObj->isShown(), isNew);
        for (const char* tab : {"Story", "Daily"}) {
            tap(part(tab));
            wait(0.5);
        }
    }
}

// A newer server can send a quest that the tables lack.
TEST_F(QuestScreen, MarksNoTaskThatNoTabLists) {
    for (auto& [id, other] : *player.questInfos) {
        other->bNew = false;
        other->status = QUEST_STATUS::IN_PROGRESS;
    }
    const auto done = quest(203);
    done->status = QUEST_STATUS::COMPLETED;
    EXPECT_TRUE(player.IS_NEWQUEST(QUEST_CATEGORY::NONE));
    done->proto_id = 999999;
    EXPECT_FALSE(player.IS_NEWQUEST(QUEST_CATEGORY::NONE));
}

TEST_F(QuestScreen, TakesAllRewardsOfATab) {
    LobbyMenu::questCategory = QUEST_CATEGORY::ACHIEVEMENT;
    complete({404, 408});
    auto& screen = open<QuestInfoScript>("Quest");
    EXPECT_TRUE(listed(screen).starts_with("408 404 401 ")) << listed(screen); // quest 401 was complete before
    EXPECT_TRUE(screen.achievementNewObj->isShown());
    const int cash = player.userinfo->cash;
    tap(part("All"));
    wait(2);
    EXPECT_EQ(player.userinfo->cash, cash + 250); // includes quest 402, which opens after 401 and is complete at once
    EXPECT_TRUE(rewards().empty());
    // One pop-up for all four quests, with the sum of their crystals.
    auto* all = screen.object().below<CommonRewardPopup>();
    ASSERT_TRUE(all);
    EXPECT_EQ(all->topLabel->text, localized("Text_Quest_AllTaken", 4));
    EXPECT_EQ(all->rewardGrid->object().allBelow<RewardSlot>().size(), 1u);
    tap(*all->object().find("Ok"));
    EXPECT_FALSE(screen.object().below<CommonRewardPopup>());
    EXPECT_TRUE(listed(screen).starts_with("405 ")) << listed(screen); // quest 405 opens after 402
    EXPECT_FALSE(screen.questShowNew.contains(quest(402)->id)) << "it is paid";
    tap(part("Story"));
    wait(0.5);
    EXPECT_EQ(listed(screen), "101 ");
}

TEST_F(QuestScreen, TakesTheRewardsThatFitWithAllOthersWaiting) {
    complete({201, 203}); // their rewards are keys and friendship points
    player.userinfo->friendshipScore = Constants::USER_FRIENDSHIPSCORE_MAX;
    auto& screen = open<QuestInfoScript>("Quest");
    const int keys = player.userinfo->dungeonCost;
    tap(part("All"));
    wait(2);
    EXPECT_EQ(player.userinfo->dungeonCost, keys + 10);
    EXPECT_EQ(quest(203)->status, QUEST_STATUS::COMPLETED);
    auto* paid = screen.object().below<CommonRewardPopup>();
    ASSERT_TRUE(paid);
    EXPECT_EQ(paid->bottomLabel->text,
              localized("Text_Quest_Waiting", 1) + "\n" + localized("Text_Exceed_UserFriendship"));
    tap(*paid->object().find("Ok"));
    tap(part("All"));
    ASSERT_FALSE(boxes.shown.empty());
    EXPECT_EQ(boxes.shown.back().text, localized("Text_Exceed_UserFriendship"));
    EXPECT_EQ(quest(203)->status, QUEST_STATUS::COMPLETED);
}

// The gold of daily quests grows with the player's level.
TEST_F(QuestScreen, PromisesTheGoldThatItPays) {
    const int level = player.userinfo->level;
    player.userinfo->exp = GameDataTable::Instance().GetUserExpData(level)->NeedExp;
    device.run(player.world().DungeonEnter(WORLD_TYPE::DUNGEON, 1, 4, make<Party>(), DUNGEON_DIFFICULTY::EASY, false));
    device.run(player.world().DungeonLeave(DungeonLeaveReason::CLEAR, nullptr));
    ASSERT_EQ(player.userinfo->level, level + 1);
    complete({204});
    auto& screen = open<QuestInfoScript>("Quest");
    const std::string promised = quest(204)->Rewards()[0].value0;
    EXPECT_EQ(toInt(promised), 500 * (100 + 20 * level) / 100);
    screen.OnDetailInfoForQuest(quest(204));
    EXPECT_EQ(screen.detailSlot->rewardLabel[0]->text, " x " + UtilFunctions::GetMoneyUnit(toInt(promised)));
    const int64_t gold = player.userinfo->gold;
    screen.OnSelectedReceive();
    wait(1);
    EXPECT_EQ(player.userinfo->gold, gold + toInt(promised));
}

struct FirstDay : NewAccount, QuestScreen {};
TEST_F(FirstDay, ListsClosedQuestsLast) {
    const auto& screen = open<QuestInfoScript>("Quest");
    // Quest 208 requires victories in the element dungeons, which are still closed.
    EXPECT_LT(listed(screen).find("202 "), listed(screen).find("208 ")) << listed(screen);
}

TEST_F(QuestScreen, ShowsNoRewardAfterARefusal) {
    auto& screen = open<QuestInfoScript>("Quest");
    quest(201)->status = QUEST_STATUS::COMPLETED;
    DateTime::setClock(DateTime(2026, 12, 24, 0, 0, 1));
    screen.OnSelectedReceive(); // the screen has not noticed the new day yet
    wait(2);
    EXPECT_TRUE(rewards().empty());
    ASSERT_EQ(boxes.shown.size(), 1u);
    EXPECT_EQ(boxes.shown[0].text, "Text_QuestReward_Over");
}

// The sound of success plays before the server has answered. So a refusal must be shown in a message box.
TEST_F(QuestScreen, SaysSoIfARewardIsRefused) {
    auto& screen = open<QuestInfoScript>("Quest");
    UserDataManagerStandalone::latency = []() -> Task<> { throw std::runtime_error("refused"); };
    const Guard accepts([] { UserDataManagerStandalone::latency = {}; });
    for (const bool all : {false, true}) {
        boxes.shown.clear();
        if (all) screen.OnAllReceive();
        else screen.OnSelectedReceive();
        wait(1);
        ASSERT_EQ(boxes.shown.size(), 1u);
        EXPECT_EQ(boxes.shown[0].text, "Error_Refused");
    }
    EXPECT_TRUE(rewards().empty());
}

TEST_F(QuestScreen, FollowsTheChangeOfTheDay) {
    auto& screen = open<QuestInfoScript>("Quest");
    const auto yesterday = screen.currentQuestInfos.front();
    tap(*screen.view->rowAt(0)->component<QuestInfoSlot>()->clearObj);
    wait(1);
    confirm();
    DateTime::setClock(DateTime(2026, 12, 24, 0, 0, 1));
    wait(1);
    EXPECT_TRUE(listed(screen).starts_with("201 "));
    EXPECT_NE(screen.currentQuestInfos.front()->id, yesterday->id);
    tap(*screen.view->rowAt(0)->component<QuestInfoSlot>()->clearObj);
    wait(1);
    EXPECT_EQ(rewards().size(), 1u);
}

TEST_F(QuestScreen, TellsWhatThePlayerCannotCarry) {
    auto& screen = open<QuestInfoScript>("Quest");
    struct {
        int keys;
        size_t told;
    } const cases[] = {{990, 1}, {989, 0}}; // the quest brings ten keys, and the maximum is 999
    for (auto& [keys, told] : cases) {
        boxes.shown.clear();
        player.userinfo->dungeonCost = keys;
        screen.OnSelectedReceive();
        wait(1);
        EXPECT_EQ(boxes.shown.size(), told);
        if (told) EXPECT_EQ(boxes.shown[0].text, "Text_Exceed_UserDGCost");
    }
    EXPECT_EQ(player.userinfo->dungeonCost, 999);
}

// The list reuses its rows: after a finished quest, a row must look normal for the next one.
TEST_F(QuestScreen, ShowsEachStateInARow) {
    auto& screen = open<QuestInfoScript>("Quest");
    auto& row = *screen.view->rowAt(0)->component<QuestInfoSlot>();
    const Color usual = row.questCategoryLabel->color;
    struct {
        int id;
        QUEST_STATUS status;
        const char* shown;
    } const cases[] = {{204, QUEST_STATUS::FINISH, "finish"},
                       {204, QUEST_STATUS::COMPLETED, "clear"},
                       {204, QUEST_STATUS::IN_PROGRESS, "shortcut"},
                       {202, QUEST_STATUS::IN_PROGRESS, "open"}}; // no shortcut leads to this quest
    for (auto& [id, status, shown] : cases) {
        quest(id)->status = status;
        row.Initialize(quest(id));
        std::string text;
        if (row.finishLabel->object().isShown() && row.disable->isShown()) text += "finish";
        if (row.clearObj->isShown() && row.completedLabel->object().isShown()) text += "clear";
        if (row.shortcut->isShown()) text += "shortcut";
        if (row.in_ProgressLabel->object().isShown()) text += "open";
        EXPECT_EQ(text, shown);
        EXPECT_EQ(row.questCategoryLabel->color == usual, status != QUEST_STATUS::FINISH);
    }
}

TEST_F(QuestScreen, AnnouncesATaskAndLeadsToIt) {
    auto notice = [] {
        Object* panel = findObject("QuestCompletePanel");
        return panel && panel->isActive() ? panel : nullptr;
    };
    player.CountQuests(QUEST_TYPE::HERO_AWAKE);
    wait(0.2);
    ASSERT_TRUE(notice());
    boxes.keepsOpen = true;
    MessageBox::Show({.text = "Text_OK", .waitSeconds = 6});
    wait(7);
    ASSERT_TRUE(notice()) << "it waits until the box has closed";
    tap(*notice()->find("Close"));
    EXPECT_FALSE(notice());
    // Completes a daily and a monthly task. The notice is shown again, although the player has closed it.
    player.CountQuests(QUEST_TYPE::FUSION_ITEM, 20);
    wait(0.2);
    ASSERT_TRUE(notice());
    tap(*notice()->find("Take"));
    wait(3);
    EXPECT_FALSE(notice());
    auto* screen = WorldMapScript::Panel<QuestInfoScript>("Quest");
    ASSERT_TRUE(screen && screen->object().isActive());
    EXPECT_TRUE(listed(*screen).starts_with("205 "));
}

TEST_F(QuestScreen, LaysTheNoticeAsideOnlyAmongTheHeroes) {
    const Ref<Object> notice = UtilFunctions::CreateQuestCompletePopup(quest(204));
    const Ref<Anchors>& place = notice->component<QuestCompleteScript>()->place;
    const Ref<Object> usual = place->target;
    for (const bool isAmongHeroes : {true, false}) {
        lobby().currentMenu = isAmongHeroes ? ECurrentMenu::Inventory : ECurrentMenu::Town;
        UtilFunctions::CreateQuestCompletePopup(quest(204)); // shows the same notice again
        EXPECT_EQ(place->target != usual, isAmongHeroes);
    }
}

TEST_F(QuestScreen, CoversNoTitleOfAWindow) {
    auto& festival = open<FestivalEventScript>("FestivalPanel", -1);
    const Ref<Object> notice = UtilFunctions::CreateQuestCompletePopup(quest(204));
    notice->show();
    wait(9);
    ASSERT_TRUE(notice->isActive()) << "the player has not seen it yet";
    EXPECT_EQ(notice->component<Panel>()->alpha(), 0);
    festival.OnClose();
    wait(1);
    EXPECT_EQ(notice->component<Panel>()->alpha(), 1);
}

// No tab lists the quests of the category MISSION. If this category is chosen, the screen must open another tab.
TEST_F(QuestScreen, OpensATabAlsoAfterATaskOfAnAct) {
    LobbyMenu::questCategory = QUEST_CATEGORY::MISSION;
    EXPECT_FALSE(open<QuestInfoScript>("Quest").currentQuestInfos.empty());
}

// ---- The festival ----

TEST_F(QuestScreen, OpensADayOfTheFestivalEachDay) {
    complete({60012});
    auto& festival = open<FestivalEventScript>("FestivalPanel", -1);
    EXPECT_EQ(listed(festival), "60012 60014 60013 60011 ");
    tap(festival.Toggles[1]->object()); // tomorrow's tab is closed
    wait(0.2);
    EXPECT_EQ(festival.SelectQuestDay, 1);
    EXPECT_TRUE(festival.Toggles[0]->Toggle->isOn());

    EXPECT_EQ(festival.ProgressLabel->text, "(0%)"); // quest 60012 is done, but its reward is not taken yet
    tap(part("All"));
    wait(1);
    ASSERT_EQ(rewards().size(), 1u);
    confirm();
    EXPECT_EQ(festival.ProgressLabel->text, "(3%)"); // 1 of 29
    EXPECT_TRUE(festival.allQuestReceiveBtnOff->isShown());

    DateTime::setClock(DateTime(2026, 12, 24, 0, 0, 1));
    wait(1);
    tap(festival.Toggles[1]->object());
    wait(0.2);
    EXPECT_EQ(listed(festival), "60024 60023 60022 60021 ");
    EXPECT_EQ(festival.RemainTime->text, "12:23:59");

    complete({60090});
    festival.Refresh();
    EXPECT_EQ(festival.ProgressLabel->text, "(100%)");
    const int cash = player.userinfo->cash;
    tap(*festival.allReceiveBtn);
    wait(1);
    EXPECT_EQ(player.userinfo->cash, cash + 300);
    EXPECT_FALSE(festival.IsAllQuestComplete);

    DateTime::setClock(DateTime(2027, 1, 6, 12, 5, 0)); // five minutes after the festival's end
    wait(0.1);
    EXPECT_EQ(festival.RemainTime->text, "00:00:00");
}

TEST_F(QuestScreen, TakesTheRewardsOfOneDayOfTheFestival) {
    complete({60012, 60022, 60090});
    auto& festival = open<FestivalEventScript>("FestivalPanel", -1);
    tap(part("All"));
    wait(1);
    EXPECT_EQ(quest(60012)->status, QUEST_STATUS::FINISH);
    EXPECT_EQ(quest(60022)->status, QUEST_STATUS::COMPLETED); // a quest of tomorrow
    EXPECT_TRUE(festival.IsAllQuestComplete); // "All" leaves out the final reward, which can still be taken
}

// ---- Attendance ----

TEST_F(QuestScreen, StampsTheAttendanceBook) {
    player.attendanceInfomation->progression = 5;
    auto& book = open<AttendanceScript>("AttendancePanel");
    std::string stamps;
    for (auto& slot : book.slots) stamps += slot->Stemp->isShown() ? "x" : ".";
    EXPECT_EQ(stamps, "xxxx........................"); // today's stamp comes a second later
    wait(1);
    EXPECT_TRUE(book.slots[4]->Stemp->isShown());
    EXPECT_EQ(book.AccumDay->text, "5");

    struct {
        REWARD_TYPE type;
        const char *value0, *value1, *text, *picture;
    } const gifts[] = {
        {REWARD_TYPE::EXP2X, "4320", "", "Text_Attendance_ExpBooster", "EXPX01"},
        {REWARD_TYPE::SELECT_SCROLL, "4", "3", "Text_Attendance_SelectCard_FullSkill", "SELECTSCROLL02"},
        {REWARD_TYPE::SELECT_SCROLL, "5", "1", "Text_Attendance_SelectCard_5Star", "SELECTSCROLL01"},
        {REWARD_TYPE::CASH, "100", "", "100", "CRYSTAL01"},
        {REWARD_TYPE::RARE_SCROLL, "5", "", "Text_Attendance_RareCard x5", "RARESCROLL00"},
        {REWARD_TYPE::HERO, "817400", "5", "Text_Attendance_SuperChic", "SUPERCHIC"},
        {REWARD_TYPE::COSTUME, "1101", "", "TextCommonEtc_COSTUME", ""}, // costumes share one text and have no picture
    };
    AttendanceSlotScript& slot = *book.slots[9];
    for (auto& [type, value0, value1, text, picture] : gifts) {
        slot.Initialize(type, value0, value1, 10, false, false);
        EXPECT_EQ(slot.IconLabel->text, text) << enumText(type);
        EXPECT_EQ(slot.IconSprite->name, picture) << enumText(type);
    }
}

// The town opens only the weekly or the monthly attendance book. A button leads on to the book for newcomers.
TEST_F(QuestScreen, LeadsFromTheAttendanceBookToThatOfNewcomers) {
    *player.newbieAttendanceInformation = {7, 8, false};
    for (const int book : {1, 2}) {
        player.attendanceInfomation->book_id = book;
        auto& panel = open<AttendanceScript>("AttendancePanel");
        tap(*panel.firstDaysButton);
        wait(0.5);
        auto* newcomers = findAny<NewbieAttendanceScript>();
        ASSERT_TRUE(newcomers) << book;
        newcomers->OnClose();
        wait(0.1);
    }
}

TEST_F(QuestScreen, GreetsNewcomersForEightDays) {
    struct {
        int progress;
        bool isNew;
        const char *atOnce, *later, *left;
    } const cases[] = {{0, true, "........", "x.......", "7"}, {7, false, "xxxxxxxx", "xxxxxxxx", "0"}};
    for (auto& [progress, isNew, atOnce, later, left] : cases) {
        *player.newbieAttendanceInformation = {progress, 8, isNew};
        auto& panel = open<NewbieAttendanceScript>("NewbieAttendancePanel");
        auto stamps = [&] {
            std::string text;
            for (auto& stamp : panel.clearObjects) text += stamp->isShown() ? "x" : ".";
            return text;
        };
        EXPECT_EQ(stamps(), atOnce);
        EXPECT_EQ(panel.remainDays->text, left);
        wait(1);
        EXPECT_EQ(stamps(), later);
    }
}

// ---- Records that compare their dates with the clock ----

TEST(HotTime, AppliesBetweenItsHoursOnEachDay) {
    struct {
        const char *from, *to;
        DateTime now;
        bool isOn;
    } const cases[] = {{"12:00:00", "18:00:00", DateTime(2026, 5, 2, 12), true},
                       {"12:00:00", "18:00:00", DateTime(2026, 5, 2, 11, 59, 59), false},
                       {"12:00:00", "18:00:00", DateTime(2026, 5, 2, 18), true},
                       {"12:00:00", "18:00:00", DateTime(2026, 5, 2, 18, 0, 1), false},
                       {"12:00:00", "18:00:00", DateTime(2026, 5, 4, 13), false}, // after the last day
                       {"20:00:00", "02:00:00", DateTime(2026, 5, 2, 21), false}, // never on: it ends before its start
                       {"noon", "18:00", DateTime(2026, 5, 2, 0), true}};
    for (auto& [from, to, now, isOn] : cases) {
        HotTimeInfo window{DateTime(2026, 5, 1), DateTime(2026, 5, 3), from, to, 0.5, 0.125};
        DateTime::setClock(now);
        EXPECT_EQ(window.IsHotTime(), isOn) << from << " " << now.text();
    }
    DateTime::setClock({});
}

// ---- The details of a quest ----

TEST_F(QuestScreen, TellsWhatAQuestBrings) {
    struct {
        const char *reward, *amount;
        int plain, awakened; // the widths of the rows of stars
    } const cases[] = {{"GOLD,500", " x 500", 0, 0},          {"GOLD,0", "", 0, 0},
                       {"GEM_RED,3,5", " x 5", 0, 0},         {"HERO,815500,9", "", 64, 0}, // hero 815500 has 4 stars
                       {"HERO,11100,8", "", 0, 32},           {"ITEM,SWORD,1", "", 48, 0},
                       {"EXP2X,2880", "2 days", 0, 0},        {"EXP2X,2879", "1 days", 0, 0},
                       {"SELECT_ITEM_RING,5,RARE", "", 80, 0}};
    std::string table = "id,category,require_type_id,require_cnt,reward_1_type,reward_1_value_0,reward_1_value_1\n";
    for (int id = 9000; auto& row : cases) table += format("{0},DAILY,0,5,{1}\n", id++, row.reward);
    const auto before =
        std::exchange(GameDataTable::LoadGameData, [&](const std::string&) { return std::optional(table); });
    GameDataTable::Instance().Initialize_QuestDataTable(); // adds these quests to those of the game
    GameDataTable::LoadGameData = before;
    Localization::merge("KEY,English\nText_Exp2x_Day,{0} days\n");

    QuestDetailSlot& detail = *open<QuestInfoScript>("Quest").detailSlot;
    for (int id = 9000; auto& [reward, amount, plain, awakened] : cases) {
        SCOPED_TRACE(reward);
        detail.Initialize(make<QuestInformation>(QuestInformation{.proto_id = id++, .count = 2}));
        EXPECT_EQ(detail.rewardLabel[1]->text, amount);
        const auto width = [](const Ref<Sprite>& stars) { return stars->object().isShown() ? stars->width : 0; };
        EXPECT_EQ(width(detail.starRate02[0]), plain);
        EXPECT_EQ(width(detail.starRate02[1]), awakened);
        EXPECT_FALSE(detail.rewardCards[0]->isShown());
        EXPECT_TRUE(detail.rewardCards[1]->isShown());
    }
    EXPECT_EQ(detail.questCnt->text, "( 2 / 5 ) ");
    detail.Initialize(nullptr);
    EXPECT_EQ(detail.questNameLabel->text + detail.rewardLabel[1]->text, "");
}
