#include "client/data/Guild.h"

#include "client/data/Tables.h"

namespace game {

// TO BUILD: every function below only says that it is missing.

void GameDataTable::Initialize_GuildCheckRewardTable() { throw NotImplementedError("GameDataTable::Initialize_GuildCheckRewardTable"); }
void GameDataTable::Initialize_GuildContributionBuffTable() { throw NotImplementedError("GameDataTable::Initialize_GuildContributionBuffTable"); }
void GameDataTable::Initialize_GuildContributionRankRewardTable() { throw NotImplementedError("GameDataTable::Initialize_GuildContributionRankRewardTable"); }
void GameDataTable::Initialize_GuildContributionRewardTable() { throw NotImplementedError("GameDataTable::Initialize_GuildContributionRewardTable"); }
void GameDataTable::Initialize_GuildEXPTable() { throw NotImplementedError("GameDataTable::Initialize_GuildEXPTable"); }
void GameDataTable::Initialize_GuildMarkTable() { throw NotImplementedError("GameDataTable::Initialize_GuildMarkTable"); }
void GameDataTable::Initialize_GuildRaidRewardTable() { throw NotImplementedError("GameDataTable::Initialize_GuildRaidRewardTable"); }
void GameDataTable::Initialize_GuildWarRewardTable() { throw NotImplementedError("GameDataTable::Initialize_GuildWarRewardTable"); }
Rows<CGuildAttendReward> GameDataTable::GetGuildAttendRewardData(int guildLevel) const { throw NotImplementedError("GameDataTable::GetGuildAttendRewardData"); }
Row<CGuildContributionBuff> GameDataTable::GetGuildContributionBuffData(int buffClassId) const { throw NotImplementedError("GameDataTable::GetGuildContributionBuffData"); }
Rows<CGuildContributionRankReward> GameDataTable::GetGuildContributionRankRewardDatas() const { throw NotImplementedError("GameDataTable::GetGuildContributionRankRewardDatas"); }
Row<CGuildContributionRankReward> GameDataTable::GetCurrentContributionRankReward(int rank, int rank_rate) const { throw NotImplementedError("GameDataTable::GetCurrentContributionRankReward"); }
Rows<CGuildContributionReward> GameDataTable::GetGuildContributionRewardDatas() const { throw NotImplementedError("GameDataTable::GetGuildContributionRewardDatas"); }
Row<CGuildContributionReward> GameDataTable::GetCurrentContributionReward(int contribution) const { throw NotImplementedError("GameDataTable::GetCurrentContributionReward"); }
Row<CGuildEXPData> GameDataTable::GetGuildEXPData(int guildLevel) const { throw NotImplementedError("GameDataTable::GetGuildEXPData"); }
Rows<CGuildEXPData> GameDataTable::GetGuildExpDatas() const { throw NotImplementedError("GameDataTable::GetGuildExpDatas"); }
Rows<CGuildMarkData> GameDataTable::GetGuildMarkDatas() const { throw NotImplementedError("GameDataTable::GetGuildMarkDatas"); }
Row<CGuildMarkData> GameDataTable::GetGuildMarkData(int emblem) const { throw NotImplementedError("GameDataTable::GetGuildMarkData"); }
Rows<CGuildRaidReward> GameDataTable::GetGuildRaidRewardInfos() const { throw NotImplementedError("GameDataTable::GetGuildRaidRewardInfos"); }
Rows<CGuildRaidReward> GameDataTable::GetGuildRaidRewardGrade(GUILD_RAID_GRADE grade) const { throw NotImplementedError("GameDataTable::GetGuildRaidRewardGrade"); }
Rows<CGuildWarReward> GameDataTable::GetGuildWarRankRewardDatas() const { throw NotImplementedError("GameDataTable::GetGuildWarRankRewardDatas"); }
Rows<CGuildWarReward> GameDataTable::GetGuildWarRewards(GuildWarRewardType type) const { throw NotImplementedError("GameDataTable::GetGuildWarRewards"); }
Row<CGuildWarReward> GameDataTable::GetCurrentWarRankReward(int rank, int rank_rate) const { throw NotImplementedError("GameDataTable::GetCurrentWarRankReward"); }

std::string CGuildAttendReward::GetKey(int guildLevel, int checkCount) { throw NotImplementedError("CGuildAttendReward::GetKey"); }
std::vector<RewardInfo> CGuildContributionRankReward::REWARD_INFOS() const { throw NotImplementedError("CGuildContributionRankReward::REWARD_INFOS"); }
std::vector<RewardInfo> CGuildContributionReward::REWARD_INFOS() const { throw NotImplementedError("CGuildContributionReward::REWARD_INFOS"); }
std::vector<RewardInfo> CGuildWarReward::REWARD_INFOS() const { throw NotImplementedError("CGuildWarReward::REWARD_INFOS"); }

} // namespace game
