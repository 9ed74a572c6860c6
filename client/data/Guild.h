#pragma once

#include <string>
#include <vector>

#include "client/data/ThreeRewards.h"

namespace game {

struct RewardInfo;

// What a member gets for checking in if at least `checkCount` members check in on the same day.
struct CGuildAttendReward {
    int guildLevel = 0;
    int checkCount = 0;
    REWARD_TYPE rewardType01{};
    int GiveValue01 = 0;
    REWARD_TYPE rewardType02{};
    int GiveValue02 = 0;
    REWARD_TYPE rewardType03{};
    int GiveValue03 = 0;

    static std::string GetKey(int guildLevel, int checkCount);
    std::string KEY() const { return GetKey(guildLevel, checkCount); }
};

// The buffs of a guild level.
struct CGuildContributionBuff {
    MEMBER_ENUM(GUILD_BUFF, GOLD, EXP)

    int buffClassId = 0;
    GUILD_BUFF guildBuffType01{};
    float guildBuffValue01 = 0; // 0.05 for 5 percent
    GUILD_BUFF guildBuffType02{};
    float guildBuffValue02 = 0;
    GUILD_BUFF guildBuffType03{};
    float guildBuffValue03 = 0;
};

// A weekly reward for guilds with a high contribution, for example for ranks 2 to 5, or for the best 10 percent.
struct CGuildContributionRankReward : ThreeRewards {
    int guildContributionRankMin = 0; // 0: the two percentages count instead
    int guildContributionRankMax = 0;
    int guildContributionPercentMin = 0;
    int guildContributionPercentMax = 0;

    bool IS_IN_RANK() const { return guildContributionRankMin > 0; }
};

// A reward for what a guild has contributed in a week.
struct CGuildContributionReward : ThreeRewards {
    int totalConrtibutionExcess = 0; // lowest contribution that earns this reward
    int totalConrtibutionUnder = 0;  // highest contribution that earns this reward

    bool IsInContribution(int contrib) const {
        return totalConrtibutionExcess <= contrib && contrib <= totalConrtibutionUnder;
    }
};

struct CGuildEXPData {
    int guildLevel = 0;
    int guildExp = 0; // experience for the next level
    int guildPlayerMaxCount = 0;
    int buffLevel = 0; // the guild's buffs at this level, see CGuildContributionBuff::buffClassId
    int rewardLevel = 0;
};

struct CGuildMarkData {
    int id = 0;
    std::string emblem;

    std::string EMBLEM_PATH() const { return "othertex/GuildMark/" + emblem; }
};

struct CGuildRaidReward {
    using GRADE = GUILD_RAID_GRADE;

    int id = 0;
    GRADE rewardGrade{};
    REWARD_TYPE reward_0_type{};
    std::string reward_0_value_0, reward_0_value_1, reward_0_value_2;
};

// A guild war reward, for example for ranks 2 to 10, or for the best 10 percent of all guilds.
struct CGuildWarReward : ThreeRewards {
    using GuildWarRewardType = game::GuildWarRewardType;

    GuildWarRewardType rewardType{};
    int GuildWarRankMin = 0; // 0: the two percentages count instead
    int GuildWarRankMax = 0;
    int GuildWarPercentMin = 0;
    int GuildWarPercentMax = 0;

    bool IS_IN_RANK() const { return GuildWarRankMin > 0; }
};

} // namespace game
