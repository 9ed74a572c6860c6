/*
 * Checks the guild tables: contribution rewards, attendance rewards, buffs, levels and emblems.
 * Each test puts small CSV texts into a TestTables store, runs the matching Initialize_ calls and
 * then queries the shared instance. The lookups disagree on what a missing key gives: null for
 * rewards and buffs, but a usable empty row for levels and emblems.
 */
#include "client/data/Guild.h"

#include <gtest/gtest.h>

#include "client/records/RewardInfo.h"
#include "engine/base/Log.h"
#include "tests/client/data/TestTables.h"

using namespace game;

static GameDataTable& tables() { return GameDataTable::Instance(); }

TEST(Guild, RewardsContributions) {
    TestTables texts{{"GuildContributionRankRewardData",
                      "GuildContributionRankMin,GuildContributionRankMax,GuildContributionPercentMin,"
                      "GuildContributionPercentMax,Reward_0_Type,Reward_0_Value_0,Reward_2_Type\n"
                      "1,1,0,0,GOLD,1,CASH\n2,3,0,0,GOLD,2,\n0,0,0,10,GOLD,3,\n0,0,11,30,GOLD,4,\n"},
                     {"GuildContributionRewardData",
                      "TotalConrtibutionExcess,TotalConrtibutionUnder\n0,999\n1000,4999\n"}};
    tables().Initialize_GuildContributionRankRewardTable();
    tables().Initialize_GuildContributionRewardTable();
    struct {
        int rank, percent;
        // Both ends of a range belong to it: 10 percent still gets reward 3 and 11 gets reward 4.
        // Rank 1 at 1 percent fits the first and the third row, and the first one wins. An empty
        // text means that no row fits.
        const char* reward;
    } cases[] = {{1, 1, "1"}, {2, 1, "2"}, {50, 10, "3"}, {50, 11, "4"}, {50, 31, ""}};
    for (auto& [rank, percent, value] : cases) {
        auto reward = tables().GetCurrentContributionRankReward(rank, percent);
        EXPECT_EQ(reward ? reward->reward_0_value_0 : "", value) << rank << " " << percent;
    }
    auto rewards = tables().GetCurrentContributionRankReward(1, 0)->REWARD_INFOS();
    // Reward_1 has no columns and is left out, so the entry for Reward_2 moves up to index 1.
    // Positions in this list are not slot numbers.
    ASSERT_EQ(rewards.size(), 2u);
    EXPECT_EQ(rewards[1].reward, REWARD_TYPE::CASH);
    // 1000 is the lower bound of the second row and belongs to it; 5000 lies above the last row
    // and finds nothing.
    EXPECT_EQ(tables().GetCurrentContributionReward(1000)->totalConrtibutionUnder, 4999);
    EXPECT_EQ(tables().GetCurrentContributionReward(5000), nullptr);
}

TEST(Guild, HasLevelsAndEmblems) {
    TestTables texts{{"GuildCheckRewardData", "RewardClassId,CheckOn,GiveValue01\n3,10,1\n2,10,2\n3,10,3\n3,20,4\n"},
                     {"GuildContributionBuffData", "BuffClassId,GuildBuffType01,GuildBuffValue01\n1,exp,12.5\n"},
                     {"GuildEXPData", "GuildLevel,GuildPlayerMaxCount\n1,20\n"},
                     {"GuildMarkData", "GuildMarkID,GuildMarkName\n1,Lion\n"}};
    // Capturing has to start before the tables are read, because the duplicate is logged during
    // Initialize_GuildCheckRewardTable.
    LogCapture log;
    tables().Initialize_GuildCheckRewardTable();
    tables().Initialize_GuildContributionBuffTable();
    tables().Initialize_GuildEXPTable();
    tables().Initialize_GuildMarkTable();
    auto rewards = tables().GetGuildAttendRewardData(3);
    // Class 3 has three rows, but two share CheckOn 10. The first stays, with GiveValue01 1, and
    // the later one is logged and skipped.
    ASSERT_EQ(rewards.size(), 2u);
    EXPECT_EQ(rewards[0]->GiveValue01, 1);
    EXPECT_TRUE(log.contains("GuildCheckRewardData Guildlevel:3CheckCount :10)"));
    EXPECT_EQ(tables().GetGuildContributionBuffData(1)->guildBuffType01, CGuildContributionBuff::GUILD_BUFF::EXP);
    // The table holds percent and the field a fraction: 12.5 / 100 = 0.125, which a float stores
    // exactly.
    EXPECT_EQ(tables().GetGuildContributionBuffData(1)->guildBuffValue01, 0.125f);
    EXPECT_EQ(tables().GetGuildContributionBuffData(2), nullptr);
    EXPECT_EQ(tables().GetGuildEXPData(1)->guildPlayerMaxCount, 20);
    // An unknown level gives a row of zeros, so callers can read it without a null check.
    EXPECT_EQ(tables().GetGuildEXPData(2)->guildPlayerMaxCount, 0);
    EXPECT_EQ(tables().GetGuildMarkData(1)->EMBLEM_PATH(), "othertex/GuildMark/Lion");
    EXPECT_EQ(tables().GetGuildMarkData(2)->EMBLEM_PATH(), "othertex/GuildMark/");
}
