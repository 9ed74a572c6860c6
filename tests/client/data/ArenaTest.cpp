/*
 * Checks how arena rewards, rewards for winning streaks and preset opponents are looked up. A test
 * puts small CSV texts in a TestTables object under the names of the tables, calls the matching
 * Initialize functions on the shared GameDataTable, and then compares the answers of its getters.
 * The texts must exist before the Initialize calls.
 */
#include "client/data/Arena.h"

#include <gtest/gtest.h>

#include "client/records/CharacterInformation.h"
#include "client/records/NewItemInformation.h"
#include "client/records/Party.h"
#include "tests/client/data/TestTables.h"

using namespace game;

static GameDataTable& tables() { return GameDataTable::Instance(); }

TEST(Arena, PrefersRankRangesToPercentageRanges) {
    // The first row spans ranks 0 to 100, yet it counts as a percentage row. Rank 1 with share
    // 0.01 fits both it and the row for rank 1, and the rank row wins although it stands later.
    // Rank 11 with share 0.1, which is exactly 10 percent, falls back to reward 3.
    TestTables texts{{"arena_rewards",
                      "ArenaClass,ArenaGradeRankMin,ArenaGradeRankMax,ArenaGradePercentMin,ArenaGradePercentMax,"
                      "ArenaReward0_Value0\n"
                      "IRON,0,100,0,10,3\nIRON,0,0,10,30,4\nIRON,1,1,0,0,1\nIRON,2,10,0,0,2\n"}};
    tables().Initialize_ArenaRewards();
    struct {
        int rank;
        float share;
        const char* reward; // empty: no reward
    } cases[] = {{1, 0.01f, "1"}, {2, 0.05f, "2"}, {10, 0.05f, "2"}, {11, 0.1f, "3"}, {0, 0.3f, "4"}, {50, 0.31f, ""}};
    for (auto& [rank, share, value] : cases) {
        auto reward = tables().GetCurrentArenaReward(ARENA_TIER::IRON, rank, share);
        EXPECT_EQ(reward ? reward->reward_0_value_0 : "", value) << rank << " " << share;
    }
    EXPECT_TRUE(tables().IsInRank(ARENA_TIER::IRON, 10));
    EXPECT_FALSE(tables().IsInRank(ARENA_TIER::IRON, 11));
    EXPECT_EQ(tables().GetCurrentArenaReward(ARENA_TIER::LINEN, 1, 0), nullptr);
}

TEST(Arena, RewardsWinningStreaks) {
    TestTables texts{{"arena_victory_reward", "grade,victories\nIRON,3\nIRON,5\nIRON,10\n"}};
    tables().Initialize_ArenaVictoryRewards();
    // Between two rows nothing is paid, so 4 victories give no reward. Past the last row its
    // reward repeats, so 12 victories still give the row for 10.
    for (auto [victories, row] : {std::pair{2, 0}, {3, 3}, {4, 0}, {5, 5}, {10, 10}, {12, 10}}) {
        auto reward = tables().GetArenaVictoryReward(ARENA_TIER::IRON, victories);
        EXPECT_EQ(reward ? reward->victories : 0, row) << victories;
    }
}

TEST(Arena, BuildsPresetOpponents) {
    // Hero 11 is listed twice and keeps vnum 1200 from its first row. ItemNumber 7 names the item
    // group, where the later of two swords (ID 2, value 40) fills the slot.
    TestTables texts{{"ArenaTwoHeroData",
                      "ID,Group,HeroVnum,PartySlot,ItemNumber,Leader\n"
                      "11,1,1200,2,7,False\n11,1,1300,1,7,False\n12,1,1300,7,0,True\n51,5,1200,1,0,True\n"},
                     {"ArenaTwoItemData",
                      "ID,Group,ITEM_TYPE,Item_MainValue\n1,7,SWORD,30\n2,7,SWORD,40\n3,7,RING,5\n4,8,ROBE,5\n"}};
    tables().Initialize_ArenaTwoHeroDataTable();
    tables().Initialize_ArenaTwoItemDataTable();
    auto heroes = tables().GetArenaHeroInfo(1);
    ASSERT_EQ(heroes.size(), 2u);
    auto& first = *heroes.at(11);
    EXPECT_EQ(first.vnum, 1200);
    EXPECT_EQ(first.itemSlot0, 2);
    EXPECT_EQ(first.itemSlot5, 3);
    EXPECT_EQ(first.ITEMS->at(2)->main_value, 40);
    auto party = tables().GetArenaPartyInfo(1);
    EXPECT_EQ(party->slot1, 11);
    EXPECT_EQ(party->Count(), 1);
    // Hero 12 leads from PartySlot 7, which is index 6 counted from zero, but is not included in
    // the count above. A group without rows has leader -1.
    EXPECT_EQ(party->leader, 6);
    EXPECT_EQ(tables().GetArenaPartyInfo(9)->leader, -1);
    // The length is the highest group number, 5, although just the groups 1 and 5 have rows.
    EXPECT_EQ(tables().GetArenaPartyLength(), 5);
}
