#include <algorithm>

#include "client/dungeons/TowerFloor.h"
#include "client/dungeons/TowerMyInfoScript.h"
#include "client/dungeons/TowerOfExamScript.h"
#include "client/dungeons/TowerRankingScript.h"
#include "client/dungeons/TowerScript.h"
#include "client/dungeons/TowerScrollScript.h"
#include "client/dungeons/TowerStageFriendInfo.h"
#include "client/records/LobbyRecords.h"
#include "client/social/FriendRankInfoSlot.h"
#include "engine/widgets/Grid.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Toggle.h"
#include "tests/client/dungeons/Dungeons.h"

using namespace game;
using enum WORLD_TYPE;

namespace {

// Three floors are won. All floors require level 10.
struct Tower : Dungeons {
    Shared<TowerInfo> tower = make<TowerInfo>();
    ListOf<TowerRankInfo> ranking = make<std::vector<Shared<TowerRankInfo>>>();

    Tower() {
        Localization::merge(
            "Key,English\nText_TimeParts,{0} {1}\nText_Days,{0} {1}\nText_Hours,{0} {1}\nText_Minutes,{0} {1}\n"
            "Text_Seconds,{0} {1}\nText_Tower_Tip,{0} days\nText_Tower_Tip_Hours,{0} hours\n"
            "Text_Tower_Tip_Minutes,{0} minutes\nText_Tower_LevelLock,Level {0}\n");
        tower->no = 3;
        tower->resetDate = UserDataManager::Now().addDays(2);
        player.answers("GetTowerInfo", tower);
        player.answers("GetTowerRank", ranking, 3);
        player.answers("GetTowerMyInfo", make<TowerMyInfo>());
        player.userinfo->level = 10;
        for (int floor : {1, 2, 3}) reach(EXAM, 1, floor, true);
    }
    ~Tower() override { Localization::clear(); }
    TowerScript& openTower() { return open<TowerScript>("TowerOfExam_r"); }
    static TowerFloor& floor(TowerScript& panel, int number) {
        return *panel.StageObjects[static_cast<size_t>(number) - 1];
    }
    static int openFloors(const TowerScript& panel) {
        return static_cast<int>(std::ranges::count_if(panel.StageObjects, [](auto& one) { return one->IsOpen(); }));
    }
    static Shared<FriendInformation> somebody(const std::string& name) {
        auto person = make<FriendInformation>();
        person->name = person->kId = name;
        return person;
    }
    void stands(const std::string& name, int dungeon_id, int hoursAgo) {
        auto one = make<FriendStageInfo>();
        one->dungeon_id = dungeon_id;
        one->clearTS = UserDataManager::Now().addHours(-hoursAgo);
        one->friendInfo = somebody(name);
        if (!tower->friendStageInfos) tower->friendStageInfos.emplace();
        tower->friendStageInfos->push_back(one);
    }
};

} // namespace

TEST_F(Tower, OpensTheNextFloorToPlayersOfItsLevel) {
    TowerScript& panel = openTower();
    EXPECT_EQ(openFloors(panel), 4);
    EXPECT_EQ(panel.CurrentMarkerObj->parent(), &floor(panel, 4).object());
    panel.OnNextFloor();
    World::run(10);
    EXPECT_EQ(entered(), "EXAM-1-4");
    CloseScreen("EnterGamePanel");
    World::run(60);

    player.userinfo->level = 9;
    panel.Initialize();
    World::run(30);
    EXPECT_EQ(openFloors(panel), 3);
    EXPECT_EQ(panel.CurrentMarkerObj->parent(), &floor(panel, 4).object());
    panel.OnNextFloor();
    World::run(10);
    EXPECT_EQ(entered(), "");
    EXPECT_EQ(findObject("TooltipBoxPanel")->below<Label>()->text, "Level 10");
}

TEST_F(Tower, AsksBeforeAFloorThatIsWon) {
    TowerScript& panel = openTower();
    boxes.confirms = [](const BoxText&) { return false; };
    panel.OnStageClick(&floor(panel, 2));
    World::run(10);
    EXPECT_EQ(lastBox(), "Text_TowerOfExam_Clear");
    EXPECT_EQ(entered(), "");
    boxes.confirms = [](const BoxText&) { return true; };
    panel.OnStageClick(&floor(panel, 2));
    World::run(10);
    EXPECT_EQ(entered(), "EXAM-1-2");
}

TEST_F(Tower, ShowsTheFriendWhoCameLast) {
    stands("Early", 140102, 9);
    stands("Elsewhere", 140103, 1);
    stands("Late", 140102, 2);
    TowerScript& panel = openTower();
    TowerFloor& second = floor(panel, 2);
    EXPECT_EQ(second.PlayerBase->friendInfo->name, "Late");
    EXPECT_EQ(second.MemberCount->text, "+1");
    EXPECT_FALSE(floor(panel, 3).MemberCount->isActive());
    EXPECT_FALSE(floor(panel, 1).PlayerBase->isActive());

    panel.OnShowFriendInfo(second.PlayerBase.get());
    const auto rows = panel.FriendInfo->Grid->object().allBelow<FriendStageInfoSlot>();
    ASSERT_EQ(rows.size(), 2);
    EXPECT_EQ(rows[1]->friendInfo->name, "Early");
}

TEST_F(Tower, TellsWhenItEnds) {
    const struct {
        TimeSpan left;
        std::string text;
    } cases[] = {{TimeSpan::hours(2 * 24 + 5.9), "3 days"},
                 {TimeSpan::hours(2 * 24 + 0.9), "2 days"},
                 {TimeSpan::hours(5.5), "5 hours"},
                 {TimeSpan::hours(0.51), "30 minutes"}};
    TowerScript& panel = openTower();
    for (auto& [left, text] : cases) {
        tower->resetDate = UserDataManager::Now() + left;
        panel.Initialize();
        World::run(60);
        EXPECT_EQ(panel.ResetNoticeLabel->text, text);
    }
}

// The computer was asleep when the tower ended, and the server still sends the old tower.
TEST_F(Tower, WaitsBeforeItAsksAgainForANewTower) {
    const TowerScript& panel = openTower();
    tower->resetDate = UserDataManager::Now() - TimeSpan::hours(30);
    const auto before = std::ranges::count(player.asked, "GetTowerInfo");
    World::run(9 * 60);
    EXPECT_EQ(std::ranges::count(player.asked, "GetTowerInfo"), before + 1);
    World::run(3 * 60);
    EXPECT_EQ(std::ranges::count(player.asked, "GetTowerInfo"), before + 2);
    EXPECT_EQ(panel.ResetNoticeLabel->text, "0 days");
}

TEST_F(Tower, TakesTheMedalsBackWhenANewTowerBegins) {
    auto record = make<TowerMyInfo>();
    record->clearRank = 2;
    player.answers("GetTowerMyInfo", record);
    TowerScript& panel = openTower();
    EXPECT_TRUE(panel.MyInfo->RankMarkObjs[1]->isShown());
    record->clearRank = 0;
    panel.Initialize();
    World::run(30);
    EXPECT_FALSE(panel.MyInfo->RankMarkObjs[1]->isShown());
}

TEST_F(Tower, ClosesWithoutAnAnswer) {
    player.answers("GetTowerInfo", Shared<TowerInfo>());
    openTower();
    EXPECT_FALSE(findAny<TowerScript>());
}

TEST_F(Tower, TurnsThePagesOfTheRanking) {
    for (int rank : {1, 2}) {
        auto row = make<TowerRankInfo>();
        row->rank = rank;
        row->friendInfo = somebody("Rank" + std::to_string(rank));
        ranking->push_back(row);
    }
    TowerScript& panel = openTower();
    panel.ShowTowerRanking();
    World::run(10);
    TowerRankingScript& list = *panel.TowerRankingObj;
    EXPECT_EQ(list.PageLabel->text, "1/3");
    EXPECT_EQ(list.Grid->object().allBelow<FriendRankInfoSlot>().size(), 2);
    EXPECT_FALSE(list.PrevPageObj->isShown() || list.NextButtonObj->isShown());
    for (int page : {2, 3}) {
        list.OnNextPage();
        list.OnNextPage(); // ignored: the page is still on its way
        World::run(10);
        EXPECT_EQ(list.CurrentPage + 1, page);
    }
    EXPECT_FALSE(list.NextPageObj->isShown());
    list.OnPrevRanking();
    World::run(10);
    EXPECT_EQ(list.CurrentTowerNo, 2);
    EXPECT_EQ(list.CurrentPage, 0);
}

TEST_F(Tower, SaysWhyAPageOfEarlierTowersIsEmpty) {
    tower->no = 12;
    TowerMyInfoScript& records = *openTower().MyInfo;
    const auto page = [&](void (TowerMyInfoScript::*turn)(), const std::vector<int>& towers) {
        auto history = make<std::vector<Shared<TowerHistoryInfo>>>();
        for (int no : towers) history->push_back(make<TowerHistoryInfo>(TowerHistoryInfo{.no = no, .stage = 8}));
        player.answers("GetTowerHistory", history);
        (records.*turn)();
        World::run(10);
        EXPECT_EQ(records.NoHistoryObj->isShown(), towers.empty());
    };
    page(&TowerMyInfoScript::OnShowHistory, {11, 12});
    page(&TowerMyInfoScript::OnPrevHistory, {});
    page(&TowerMyInfoScript::OnNextHistory, {12});

    player.answers("GetTowerHistory", ListOf<TowerHistoryInfo>()); // null: the request is refused
    records.OnPrevHistory();
    World::run(10);
    EXPECT_EQ(lastBox(), "Error_Refused");
    EXPECT_EQ(records.HistoryGrid->object().allBelow<TowerHistoryRow>().size(), 1);
    EXPECT_FALSE(records.HistoryNextObj->isShown()) << "the page is still the first one";
}

TEST_F(Tower, AnswersTouchesOnPlayers) {
    auto best = make<TowerRankInfo>();
    best->rank = 1;
    best->friendInfo = somebody("Best");
    ranking->push_back(best);
    stands("Friend", 140102, 2);
    TowerScript& panel = openTower();
    const auto opensCard = [](Object& row) {
        tap(row);
        World::run(30);
        const bool isOpen = findObject("UserInfoPopup");
        CloseScreen("UserInfoPopup");
        World::run(30);
        return isOpen;
    };
    panel.ToggleMyInfo();
    World::run(30);
    EXPECT_TRUE(opensCard(panel.RankInfoSlots[0]->object()));
    tap(floor(panel, 2).PlayerBase->object());
    World::run(30);
    EXPECT_TRUE(opensCard(panel.FriendInfo->Grid->object().below<FriendStageInfoSlot>()->object()));
    panel.FriendInfo->OnClose();
    panel.ShowTowerRanking();
    World::run(30);
    EXPECT_TRUE(opensCard(panel.TowerRankingObj->Grid->object().below<FriendRankInfoSlot>()->object()));
}

TEST_F(Tower, ShowsTheGuildsOfPlayers) {
    TowerScript& panel = openTower();
    FriendRankInfoSlot& row = *panel.RankInfoSlots[0];
    const struct {
        int64_t guild;
        int emblem;
        bool hasName;
        const char* complaint;
    } cases[] = {{0, 1, false, ""}, {5, 1, true, ""}, {5, 999, true, "Not found guild marker 999"}};
    device.complaints();
    for (auto& [guild, emblem, hasName, complaint] : cases) {
        auto info = make<TowerRankInfo>();
        info->friendInfo = somebody("Player");
        info->friendInfo->guildId = guild;
        info->friendInfo->guildInfo = make<FriendGuidlInfo>(FriendGuidlInfo{emblem, "Guild"});
        row.Initialize(info);
        EXPECT_EQ(row.GuildName->object().isShown(), hasName);
        EXPECT_EQ(row.NoGuildObj->isShown(), !hasName);
        EXPECT_EQ(device.complaints(), complaint);
    }
}

TEST_F(Tower, WritesTimes) {
    const struct {
        int64_t time;
        const char *text, *brief;
    } cases[] = {{0, "", ""},
                 {59, " 59seconds", "59 seconds"},
                 {3600, " 1hours", "1 hours"},
                 {86460, "1days 1minutes", "1 days"},
                 {90061, "1days 1hours 1minutes 1seconds", "1 days 1 hours"}};
    for (auto& [time, text, brief] : cases) {
        EXPECT_EQ(FriendRankInfoSlot::MakeTimeSpanString(time), text);
        EXPECT_EQ(TowerMyInfoScript::MakeTimeSpanString(time), brief);
    }
}

TEST_F(Tower, StopsAtItsEnds) {
    Object& thing = World::make("Thing");
    auto& scroll = World::make("Scroll").add<TowerScrollScript>();
    scroll.scrollObject = thing;
    scroll.availUpArrow = World::make("Up");
    scroll.availDownArrow = World::make("Down");
    scroll.MaxY = -500;
    const struct {
        float drag, y;
        bool up, down;
    } cases[] = {{120, 0, true, false}, {-200, -200, true, true}, {-420, -500, false, true}};
    for (auto& [drag, y, up, down] : cases) {
        scroll.OnDrag({5, drag});
        World::run(1);
        EXPECT_EQ(thing.transform().localPosition(), Vector3(0, y, 0));
        EXPECT_EQ(scroll.availUpArrow->isShown(), up);
        EXPECT_EQ(scroll.availDownArrow->isShown(), down);
    }
}

TEST_F(Tower, FillsAColumnOfDoors) {
    reach(EXAM, 1, 4);
    auto& column = root.addChild("Column").add<TowerOfExamScript>();
    for (int i = 0; i < 5; i++) {
        Object& door = column.object().addChild("Door");
        auto& slot = door.add<TowerOfExamSlot>();
        for (Ref<Object>* part : {&slot.closeDoor, &slot.openDoor, &slot.clear, &slot.currentObj})
            *part = door.addChild("Part");
        column.slots.emplace_back(slot);
    }
    column.Initialize();
    World::run(10);
    std::string seen;
    for (auto& slot : column.slots)
        seen += slot->closeDoor->isShown()    ? '-'
                : slot->clear->isShown()      ? 'c'
                : slot->currentObj->isShown() ? 'o'
                                              : '?';
    EXPECT_EQ(seen, "ccco-");
    column.OnEnterDungeon(&column.slots[3]->object());
    World::run(10);
    EXPECT_EQ(entered(), "EXAM-1-4");
}
