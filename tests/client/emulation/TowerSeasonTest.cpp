// The tower and the tunnels of an account that plays for several weeks.
#include <gtest/gtest.h>

#include <set>

#include "client/data/Shop.h"
#include "client/data/Stages.h"
#include "client/model/requests/AccountRequests.h"
#include "client/model/requests/ShopRequests.h"
#include "client/model/requests/WorldRequests.h"
#include "client/records/LobbyRecords.h"
#include "client/records/Party.h"
#include "client/records/QuestInformation.h"
#include "client/records/RewardInformation.h"
#include "client/records/UserPlayData.h"
#include "tests/client/emulation/Emulation.h"

using namespace game;
using enum WORLD_TYPE;

namespace {

struct EmulatedTower : testing::Test {
    Emulation device;
    UserDataManagerStandalone& player = device.player;

    EmulatedTower() {
        DateTime::setClock(DateTime(2027, 3, 3, 20)); // a Wednesday
        device.run(player.account().Login("", true, "", {}));
        player.userinfo->dungeonCost = 10'000;
    }
    ~EmulatedTower() override { DateTime::setClock({}); }

    int clearedFloors(WORLD_TYPE world, int act) {
        device.run(player.world().GetWorldInfo(world));
        int cleared = 0;
        for (auto& floor : GameDataTable::Instance().GetDungeonInfos(world)) {
            const auto progress = player.GetStageInfo(world, floor.act, floor.stage, floor.difficulty);
            cleared += floor.act == act && progress && progress->clear;
        }
        return cleared;
    }
    Shared<DungeonFinishInfo> win(WORLD_TYPE world, int act, int floor) {
        EXPECT_TRUE(std::get<0>(device.ask(
            player.world().DungeonEnter(world, act, floor, make<Party>(), DUNGEON_DIFFICULTY::EASY, false))));
        return device.ask(player.world().DungeonLeave(DungeonLeaveReason::CLEAR, make<UserPlayData>()));
    }
    // Wins a floor, and returns the number of special rewards: crystals, sealed invitations and soul stones.
    int finds(WORLD_TYPE world, int act, int floor) {
        const RewardInformation reward = *win(world, act, floor)->reward;
        return reward.CASH + reward.RARE_SCROLL + (reward.SOULSTONE ? static_cast<int>(reward.SOULSTONE->size()) : 0);
    }
    // Returns everything that the tower shows at a visit.
    std::string visit() {
        const auto tower = device.ask(player.world().GetTowerInfo());
        std::string seen = format("tower {0} until {1}", tower->no, tower->resetDate.text());
        const auto own = device.ask(player.world().GetTowerMyInfo());
        seen += format(" floor {0} rank {1} in {2}, best {3} rank {4} in {5}", own->clearStage, own->clearRank,
                       own->clearTimespan, own->highestStage, own->highestRank, own->highestTimespan);
        const auto [best, pages] =
            device.ask(player.world().GetTowerRank(tower->no, 0, 3, UserDataManager::TOWER_RANK_MODE::All));
        for (auto& row : *best) seen += format(" {0}: {1} {2}", row->rank, row->friendInfo->name, row->timespan);
        const auto history = device.ask(player.world().GetTowerHistory(1, tower->no - 1));
        for (auto& past : *history) seen += format(" [{0}: {1} {2}]", past->no, past->stage, past->rank);
        return seen;
    }
};

} // namespace

TEST_F(EmulatedTower, ShowsTheSameUntilANewOneBeginsOnMonday) {
    const std::string wednesday = visit();
    EXPECT_EQ(visit(), wednesday);
    const auto first = device.ask(player.world().GetTowerInfo());
    EXPECT_EQ(first->resetDate, DateTime(2027, 3, 8));

    DateTime::setClock(DateTime(2027, 3, 8, 9));
    device.run(player.account().GetLobbyNewInfo());
    EXPECT_TRUE(player.lobbyNewInfo->towerReset);
    const auto second = device.ask(player.world().GetTowerInfo());
    EXPECT_EQ(second->no, first->no + 1);
    EXPECT_EQ(second->resetDate, DateTime(2027, 3, 15));
    device.run(player.account().GetLobbyNewInfo());
    EXPECT_FALSE(player.lobbyNewInfo->towerReset);
    EXPECT_EQ(clearedFloors(EXAM, 1), 0);
    win(EXAM, 1, 1);
    EXPECT_EQ(clearedFloors(EXAM, 1), 1);
    const auto present = device.ask(player.world().GetTowerMyInfo());
    EXPECT_EQ(std::pair(present->clearStage, present->clearRank), std::pair(1, 0));
    EXPECT_GE(present->highestStage, present->clearStage);
    const auto history = device.ask(player.world().GetTowerHistory(first->no, 1));
    EXPECT_EQ(std::pair(history->at(0)->stage, history->at(0)->rank), std::pair(20, 0));
}

// The account begins with some floors won, as if it had been played for weeks. There must still be floors to win.
TEST_F(EmulatedTower, IsStillToBeClimbedAtTheFirstLogin) {
    const int tunnel = device.ask(player.world().GetCulvertInfo())->openWeek + 1;
    EXPECT_EQ(clearedFloors(EXAM, 1), 20);
    EXPECT_GT(finds(EXAM, 1, 22), 0);
    EXPECT_EQ(clearedFloors(CULVERT, tunnel), 6);
    EXPECT_GT(finds(CULVERT, tunnel, 7), 0);
}

TEST_F(EmulatedTower, TellsTheRankOfTheLastFloorWithTheTimeThatEarnedIt) {
    win(EXAM, 1, 30);
    const auto own = device.ask(player.world().GetTowerMyInfo());
    const int no = device.ask(player.world().GetTowerInfo())->no;
    const auto ranking = std::get<0>(device.ask(
        player.world().GetTowerRank(no, (own->clearRank - 1) / 100, 100, UserDataManager::TOWER_RANK_MODE::All)));
    EXPECT_EQ(ranking->at(static_cast<size_t>(own->clearRank - 1) % 100)->friendInfo->name, player.userinfo->username);
    DateTime::advanceClock(TimeSpan::hours(1));
    const auto result = win(EXAM, 1, 30)->rankInfo; // wins the same floor again
    ASSERT_TRUE(result);
    EXPECT_EQ(std::pair(result->rank, result->timespan), std::pair(own->clearRank, int64_t{own->clearTimespan}));
}

TEST_F(EmulatedTower, AFightCountsForTheTowerInWhichItBegan) {
    device.ask(player.world().GetTowerInfo());
    DateTime::setClock(DateTime(2027, 3, 14, 23, 55)); // the next tower begins at midnight
    const int no = device.ask(player.world().GetTowerInfo())->no;
    device.ask(player.world().DungeonEnter(EXAM, 1, 1, make<Party>(), DUNGEON_DIFFICULTY::EASY, false));
    DateTime::advanceClock(TimeSpan::minutes(10));
    device.ask(player.world().DungeonLeave(DungeonLeaveReason::CLEAR, make<UserPlayData>()));
    EXPECT_EQ(clearedFloors(EXAM, 1), 0);
    EXPECT_EQ(device.ask(player.world().GetTowerHistory(no, 1))->front()->stage, 1);
    EXPECT_EQ(device.ask(player.world().GetTowerMyInfo())->clearStage, 0);
}

// Players who have no room for more whetstones may not enter the tunnels. This rule makes sense only if the tunnels
// have whetstones.
TEST_F(EmulatedTower, HasWhetstonesInItsTunnels) {
    const int tunnel = device.ask(player.world().GetCulvertInfo())->openWeek + 1;
    const size_t owned = player.GrinderInfos->size();
    for (int visit = 0; visit < 100 && player.GrinderInfos->size() == owned; visit++) {
        win(CULVERT, tunnel, 1);
        device.ask(player.world().CulvertReset());
    }
    EXPECT_GT(player.GrinderInfos->size(), owned);
}

TEST_F(EmulatedTower, AFloorGivesItsThingsOnceUntilItClosesAgain) {
    device.ask(player.world().GetTowerInfo());
    DateTime::advanceClock(TimeSpan::days(7));
    const int tunnel = device.ask(player.world().GetCulvertInfo())->openWeek + 1;
    for (int time = 0; time < 2; time++) {
        EXPECT_GT(finds(CULVERT, tunnel, 1), 0);
        EXPECT_EQ(finds(CULVERT, tunnel, 1), 0);
        EXPECT_TRUE(device.ask(player.world().CulvertReset()));
    }
    for (int week = 0; week < 2; week++) {
        for (const int floor : {1, 30}) { // floor 1 has crystals, floor 30 a sealed invitation
            EXPECT_GT(finds(EXAM, 1, floor), 0) << floor;
            EXPECT_EQ(finds(EXAM, 1, floor), 0) << floor;
        }
        DateTime::advanceClock(TimeSpan::days(7));
    }
}

TEST_F(EmulatedTower, LetsEachElementIntoTheTunnelsForAWeek) {
    std::set<int> elements;
    for (int week = 0; week < 5; week++) {
        const int act = device.ask(player.world().GetCulvertInfo())->openWeek + 1;
        elements.insert(act);
        if (week > 0) {
            EXPECT_EQ(clearedFloors(CULVERT, act), 0);
            win(CULVERT, act, 1);
            EXPECT_EQ(clearedFloors(CULVERT, act), 1);
            EXPECT_TRUE(device.ask(player.world().GetCulvertInfo())->IsReset);
            EXPECT_TRUE(device.ask(player.world().CulvertReset()));
            EXPECT_EQ(clearedFloors(CULVERT, act), 0);
        }
        DateTime::advanceClock(TimeSpan::days(7));
    }
    EXPECT_EQ(elements, std::set({1, 2, 3, 4, 5}));
}

// A screen that was opened before midnight still offers to unlock elements that the new day has opened for free.
TEST_F(EmulatedTower, TakesNothingForWhatANewDayHasOpened) {
    DateTime::setClock(DateTime(2027, 3, 7, 23, 59)); // a Sunday
    player.userinfo->soulDungeonCost = player.userinfo->guerillaCost = 0;
    const int crystals = player.userinfo->cash;
    DateTime::advanceClock(TimeSpan::minutes(2));
    EXPECT_TRUE(device.ask(player.world().UnlockPropDungeon(1))); // open on Mondays
    EXPECT_EQ(player.userinfo->cash, crystals);
    EXPECT_TRUE(device.ask(player.world().UnlockPropDungeon(2)));
    EXPECT_EQ(player.userinfo->cash, crystals - 300);
    EXPECT_EQ(std::pair(player.userinfo->soulDungeonCost, player.userinfo->guerillaCost), std::pair(1, 10));
}

TEST_F(EmulatedTower, SellsEntriesForCrystals) {
    player.userinfo->guerillaCost = player.userinfo->soulDungeonCost = 0;
    const int crystals = player.userinfo->cash;
    int price = 0;
    for (PRODUCT_TYPE type : {PRODUCT_TYPE::GUERRILLACOST_1, PRODUCT_TYPE::SOULDUNGEONCOST_1})
        price += GameDataTable::Instance().FindProductByProductType(type).at(0)->priceValue1;
    EXPECT_TRUE(device.ask(player.shop().BuyResource(PRODUCT_TYPE::GUERRILLACOST_1, {})));
    EXPECT_FALSE(device.ask(player.shop().BuyResource(PRODUCT_TYPE::GUERRILLACOST_1, {}))); // sold once a day
    EXPECT_TRUE(device.ask(player.shop().BuyResource(PRODUCT_TYPE::SOULDUNGEONCOST_1, {})));
    EXPECT_EQ(player.userinfo->guerillaCost, 10);
    EXPECT_EQ(player.userinfo->soulDungeonCost, 1);
    EXPECT_EQ(player.userinfo->cash, crystals - price);
    DateTime::advanceClock(TimeSpan::days(1));
    device.run(player.shop().GetLimitedGoodsInfo());
    EXPECT_TRUE(device.ask(player.shop().BuyResource(PRODUCT_TYPE::GUERRILLACOST_1, {})));
}
