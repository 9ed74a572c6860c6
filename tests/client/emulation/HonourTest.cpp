// The world boss, the rankings of the arena and its hall of honour, for a player without a server.
#include <gtest/gtest.h>

#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "client/records/RewardInfo.h"
#include "client/records/SocialRecords.h"
#include "client/records/UserInfo.h"
#include "client/records/UserPlayData.h"
#include "tests/client/emulation/Emulation.h"

namespace game {
namespace {

struct EmulatedHonour : testing::Test {
    Emulation device;
    UserDataManagerStandalone& player = device.player;

    EmulatedHonour() { device.run(player.Login("", true, "", {})); }

    WorldBossInfo boss() { return *std::get<1>(device.ask(player.GetWorldBossInfo())); }
    std::pair<WorldBossRankInfo, std::vector<Shared<WorldBossRankInfo>>> ranking(const char* type) {
        const auto [own, rows] = device.ask(player.GetWorldBossRankList(1, type, 0));
        return {*own, *rows};
    }
    bool enter() {
        return std::get<0>(device.ask(player.EnterWorldBoss(1, {make<Party>()}))) &&
               std::get<0>(device.ask(player.EnterCheckWorldBoss(1)));
    }
    void leave(int64_t damage) {
        device.run(player.LeaveWorldBoss(DungeonLeaveReason::DEFEATED,
                                         make<UserPlayData>(UserPlayData{.WorldBossScore = damage}), 1));
    }
    std::vector<Shared<HallOfHonorInformation>> hall(int page) {
        return *std::get<0>(device.ask(player.GetHallOfHonor(UserDataManager::HALL_OF_HONOR_MODE::Arena, page, 3)));
    }
};

TEST_F(EmulatedHonour, DamageToTheWorldBossPassesOthersAndTwoEntriesAreAll) {
    const WorldBossInfo before = boss();
    EXPECT_EQ(before.MyScore, 123'456'789);
    EXPECT_EQ(before.MyRank, 99);
    const auto needed = *std::get<1>(device.ask(player.GetWorldBossScore(1)));
    EXPECT_EQ(needed.at(1), 100'000);
    EXPECT_EQ(needed.at(10), 10'000);

    ASSERT_TRUE(enter());
    leave(needed.at(4) + 1); // as the fight has announced
    leave(1'000'000); // there is no second fight
    EXPECT_EQ(boss().MyScore, before.MyScore + needed.at(4) + 1);
    EXPECT_EQ(boss().MyRank, 4);
    const auto [own, rows] = ranking("WORLD_BOSS_CURRENT_RANK");
    EXPECT_EQ(own.Rank, 4);
    EXPECT_EQ(rows[3]->userName, player.userinfo->username);
    EXPECT_TRUE(std::ranges::is_sorted(rows, std::greater(), [](auto& row) { return row->currentScore; }));

    ASSERT_TRUE(enter());
    EXPECT_EQ(boss().EnterCount, 2);
    EXPECT_FALSE(enter());
    EXPECT_EQ(boss().EnterCount, 2);
}

TEST_F(EmulatedHonour, TheRewardOfTheWorldBossArrivesOnce) {
    const size_t mails = player.mailInfos->size();
    EXPECT_TRUE(std::get<0>(device.ask(player.GetWorldBossReward(1))));
    EXPECT_FALSE(std::get<0>(device.ask(player.GetWorldBossReward(1))));
    EXPECT_TRUE(boss().bReward);
    ASSERT_EQ(player.mailInfos->size(), mails + 1);
    const auto& rewards = *std::prev(player.mailInfos->end())->second->rewards;
    ASSERT_EQ(rewards.size(), 3u); // of the best tenth
    EXPECT_EQ(rewards[0]->reward, REWARD_TYPE::CASH);
    EXPECT_EQ(rewards[0]->value0, "100");
}

TEST_F(EmulatedHonour, WhoIsRankedHasThreePartiesLedByTheHeroOfHisRow) {
    const auto rows = ranking("WORLD_BOSS_CURRENT_RANK").second;
    const auto [parties, heroes] = device.ask(player.GetWorldBossPartyInfo(1, rows[0]->pzguid, false));
    ASSERT_EQ(parties->size(), 3u);
    EXPECT_EQ((*parties)[0]->Count(), 6);
    EXPECT_EQ(heroes->at((*parties)[0]->Get((*parties)[0]->leader))->vnum, rows[0]->leader_vnum);
}

TEST_F(EmulatedHonour, TheHallShowsTheSamePlayersEachTimeAndLeavesChanceAlone) {
    gameRandom().seed(5);
    const uint32_t next = Random(gameRandom()).bits();
    const auto first = hall(0);
    gameRandom().seed(5);
    const auto again = hall(0);
    EXPECT_EQ(gameRandom().bits(), next) << "a known page has changed the generator of the game";
    ASSERT_EQ(first.size(), 3u);
    for (size_t i = 0; i < 3; i++) {
        EXPECT_EQ(first[i]->name, again[i]->name);
        EXPECT_EQ(first[i]->score, again[i]->score);
        if (first[i]->pzguid == 0) continue;
        const int64_t places[] = {first[i]->party_slot0, first[i]->party_slot1, first[i]->party_slot2,
                                  first[i]->party_slot3, first[i]->party_slot4};
        EXPECT_EQ(first[i]->heroInfo.size(), 5u);
        EXPECT_EQ(first[i]->itemInfo.size(), 30u);
        EXPECT_EQ(first[i]->heroInfo[static_cast<size_t>(first[i]->partyLeader)]->id, places[first[i]->partyLeader]);
        EXPECT_EQ(first[i]->heroInfo[static_cast<size_t>(first[i]->partyLeader)]->vnum, first[i]->leader_vnum);
    }
    EXPECT_EQ(hall(2).size(), 2u);
    EXPECT_EQ(hall(3).size(), 0u);
}

TEST_F(EmulatedHonour, RanksPlayersOfEachListFromTheFirstRequestOn) {
    using enum ARENA_RANK_TYPE;
    struct {
        ARENA_RANK_TYPE list;
        int page;
        size_t count;
    } cases[] = {{ARENA_RANK_MY_LEAGUE, 0, 10}, {ARENA_RANK_MY_LEAGUE, 20, 0}, {ARENA_RANK_MY_FRIEND, 1, 5},
                 {ARENA_RANK_ALL, 99, 10},      {ARENA_RANK_IRON, 0, 10},      {ARENA_RANK_MY_GUILD, 0, 0}};
    for (auto& [list, page, count] : cases) {
        SCOPED_TRACE(enumText(list));
        const auto rankers = device.ask(player.GetArenaUserRank(list, page));
        ASSERT_EQ(rankers->size(), count);
        for (int rank = page * 10 + 1; auto& ranker : *rankers) {
            EXPECT_EQ(ranker->rank, rank++);
            if (list == ARENA_RANK_IRON) EXPECT_EQ(ranker->tier, ARENA_TIER::IRON);
        }
    }
}

} // namespace
} // namespace game
