/*
 * Loads the guild tables and picks the rewards, buffs and emblems that apply to a guild. The
 * Initialize methods fill the shared `tables`, which the getters then only read. Records that are
 * looked up by a key go into maps, while rewards that are chosen by a range stay in lists in table
 * order, where the first match wins. List getters narrow a list of their own, so the loaded tables
 * keep all records. The RECORD blocks at the end bind table columns to members.
 */
#include "client/data/Guild.h"

#include "client/data/Tables.h"
#include "client/records/RewardInfo.h"

namespace game {

// ---- Check-ins ----

std::string CGuildAttendReward::GetKey(int guildLevel, int checkCount) {
    // Guild level 3 with 20 check-ins gives "3_20". The separator keeps pairs such as 1 and 11
    // apart from 11 and 1.
    return format("{0}_{1}", guildLevel, checkCount);
}

void GameDataTable::Initialize_GuildCheckRewardTable() {
    announceLoad(__func__);
    eachRecord<CGuildAttendReward>(*needTable("GuildCheckRewardData"), [&](auto reward) {
        // The first row for a pair of guild level and check-in count is kept, and later ones are
        // only logged.
        if (!tables->GuildCheckRewardDatas.contains(reward->KEY()))
            tables->GuildCheckRewardDatas.add(reward->KEY(), reward);
        else
            log::warning(
                "[Initialize_GuildCheckRewardTable] Duplicate key (GuildCheckRewardData Guildlevel:{0}CheckCount :{1})",
                reward->guildLevel, reward->checkCount);
    });
}

// Returns the rewards for all check-in counts of this guild level, or an empty list if the level
// has none.
Rows<CGuildAttendReward> GameDataTable::GetGuildAttendRewardData(int guildLevel) const {
    auto rewards = rowsOf(tables->GuildCheckRewardDatas);
    std::erase_if(rewards, [&](auto& reward) { return reward->guildLevel != guildLevel; });
    return rewards;
}

// ---- Contributions ----

void GameDataTable::Initialize_GuildContributionBuffTable() {
    announceLoad(__func__);
    eachRecord<CGuildContributionBuff>(*needTable("GuildContributionBuffData"), [&](auto buff) {
        // The table holds percentages, and 5 becomes 0.05 here. This must happen exactly once per
        // record, so readers of the buffs must not divide again.
        for (float* percent : {&buff->guildBuffValue01, &buff->guildBuffValue02, &buff->guildBuffValue03})
            *percent /= 100;
        addFirst(tables->GuildContributionBuffDictDatas, buff->buffClassId, buff,
                 "[Initialize_GuildContributionBuffTable] Duplicate key (GuildContributionBuffData BuffClassId:{0})");
    });
}

void GameDataTable::Initialize_GuildContributionRankRewardTable() {
    announceLoad(__func__);
    eachRecord<CGuildContributionRankReward>(*needTable("GuildContributionRankRewardData"), [&](auto reward) {
        tables->GuildContributionRankRewardDatas.push_back(reward);
    });
}

void GameDataTable::Initialize_GuildContributionRewardTable() {
    announceLoad(__func__);
    eachRecord<CGuildContributionReward>(*needTable("GuildContributionRewardData"),
                                         [&](auto reward) { tables->GuildContributionRewardDatas.push_back(reward); });
}

// Unlike GetGuildEXPData, this returns null for an unknown id, so the caller has to check the
// result.
Row<CGuildContributionBuff> GameDataTable::GetGuildContributionBuffData(int buffClassId) const {
    if (auto* buff = tables->GuildContributionBuffDictDatas.find(buffClassId)) return *buff;
    log::warning("[GetGuildContributionBuffData]Not found buffClassId : {0}", buffClassId);
    return nullptr;
}

Rows<CGuildContributionRankReward> GameDataTable::GetGuildContributionRankRewardDatas() const {
    return tables->GuildContributionRankRewardDatas;
}

// Exact ranks take precedence over percentages, wherever they stand in the table. A guild at rank
// 3 gets the reward for ranks 2 to 5 even if it is also among the best 10 percent. Both limits of
// a range are inclusive, and null means that the guild gets no reward.
Row<CGuildContributionRankReward> GameDataTable::GetCurrentContributionRankReward(int rank, int rank_rate) const {
    auto& rewards = tables->GuildContributionRankRewardDatas;
    for (auto& reward : rewards)
        if (reward->IS_IN_RANK() && reward->guildContributionRankMin <= rank &&
            rank <= reward->guildContributionRankMax)
            return reward;
    // Records without a rank range have a minimum rank of 0. They are tried only after the first
    // pass has found nothing.
    for (auto& reward : rewards)
        if (!reward->IS_IN_RANK() && reward->guildContributionPercentMin <= rank_rate &&
            rank_rate <= reward->guildContributionPercentMax)
            return reward;
    return nullptr;
}

Rows<CGuildContributionReward> GameDataTable::GetGuildContributionRewardDatas() const {
    return tables->GuildContributionRewardDatas;
}

// Both limits are inclusive, so where one range ends at the value at which the next begins, the
// earlier record wins. Null means that no range contains the contribution.
Row<CGuildContributionReward> GameDataTable::GetCurrentContributionReward(int contribution) const {
    for (auto& reward : tables->GuildContributionRewardDatas)
        if (reward->IsInContribution(contribution)) return reward;
    return nullptr;
}

// ---- Levels and emblems ----

void GameDataTable::Initialize_GuildEXPTable() {
    announceLoad(__func__);
    eachRecord<CGuildEXPData>(*needTable("GuildEXPData"), [&](auto level) {
        addFirst(tables->GuildEXPDatas, level->guildLevel, level,
                 "[Initialize_GuildEXPTable] Duplicate key (GuildEXPData Guildlevel:{0})");
    });
}

// An unknown level gives a blank record with guildLevel 0, never null. Callers that must tell the
// cases apart can compare the level.
Row<CGuildEXPData> GameDataTable::GetGuildEXPData(int guildLevel) const {
    auto* level = tables->GuildEXPDatas.find(guildLevel);
    return level ? *level : make<CGuildEXPData>();
}
Rows<CGuildEXPData> GameDataTable::GetGuildExpDatas() const { return rowsOf(tables->GuildEXPDatas); }

void GameDataTable::Initialize_GuildMarkTable() {
    announceLoad(__func__);
    eachRecord<CGuildMarkData>(*needTable("GuildMarkData"), [&](auto mark) {
        addFirst(tables->GuildMarkDatas, mark->id, mark,
                 "[Initialize_GuildMarkTable] Duplicate key (GuildMarkData ID:{0})");
    });
}

Rows<CGuildMarkData> GameDataTable::GetGuildMarkDatas() const { return rowsOf(tables->GuildMarkDatas); }
// As with the guild levels, an unknown emblem gives a blank record with id 0 instead of null.
Row<CGuildMarkData> GameDataTable::GetGuildMarkData(int emblem) const {
    auto* mark = tables->GuildMarkDatas.find(emblem);
    return mark ? *mark : make<CGuildMarkData>();
}

// ---- Raids and wars ----

void GameDataTable::Initialize_GuildRaidRewardTable() {
    announceLoad(__func__);
    eachRecord<CGuildRaidReward>(*needTable("GuildRaidRewardData"), [&](auto reward) {
        addFirst(tables->GuildRaidRewardDatas, reward->id, reward,
                 "[Initialize_GuildRaidRewardTable] Duplicate key (GuildRaidRward id:{0})");
    });
}

Rows<CGuildRaidReward> GameDataTable::GetGuildRaidRewardInfos() const { return rowsOf(tables->GuildRaidRewardDatas); }

// Several records can share a grade, so the result is a list. It is empty if the grade has no
// rewards.
Rows<CGuildRaidReward> GameDataTable::GetGuildRaidRewardGrade(GUILD_RAID_GRADE grade) const {
    auto rewards = GetGuildRaidRewardInfos();
    std::erase_if(rewards, [&](auto& reward) { return reward->rewardGrade != grade; });
    return rewards;
}

void GameDataTable::Initialize_GuildWarRewardTable() {
    announceLoad(__func__);
    eachRecord<CGuildWarReward>(*needTable("GuildWarRewardData"),
                                [&](auto reward) { tables->GuildWarRewardDatas.push_back(reward); });
}

Rows<CGuildWarReward> GameDataTable::GetGuildWarRankRewardDatas() const { return tables->GuildWarRewardDatas; }

Rows<CGuildWarReward> GameDataTable::GetGuildWarRewards(GuildWarRewardType type) const {
    // This has to be a copy: filtering the loaded list itself would lose the rewards of the other
    // types for later calls.
    auto rewards = tables->GuildWarRewardDatas;
    std::erase_if(rewards, [&](auto& reward) { return reward->rewardType != type; });
    return rewards;
}

// Follows the same order as GetCurrentContributionRankReward, but only among rewards of the given
// type: rank ranges first, then percentages, then null.
Row<CGuildWarReward> GameDataTable::GetCurrentWarRankReward(GuildWarRewardType type, int rank, int rank_rate) const {
    // The list is kept in a variable because both passes need it, which also avoids filtering
    // twice.
    const auto rewards = GetGuildWarRewards(type);
    for (auto& reward : rewards)
        if (reward->IS_IN_RANK() && reward->GuildWarRankMin <= rank && rank <= reward->GuildWarRankMax) return reward;
    for (auto& reward : rewards)
        if (!reward->IS_IN_RANK() && reward->GuildWarPercentMin <= rank_rate && rank_rate <= reward->GuildWarPercentMax)
            return reward;
    return nullptr;
}

RECORD(CGuildAttendReward) {
    FIELDS(rewardType01, GiveValue01, rewardType02, GiveValue02, rewardType03, GiveValue03);
    // This column has a different name from its member, so it is bound explicitly. Together with
    // "CheckOn" it forms the key of the record.
    to.field("RewardClassId", &Self::guildLevel);
    to.field("CheckOn", &Self::checkCount);
}
RECORD(CGuildContributionBuff) {
    FIELDS(buffClassId, guildBuffType01, guildBuffValue01, guildBuffType02, guildBuffValue02, guildBuffType03,
           guildBuffValue03);
}
// The record builds on ThreeRewards, so only the members that it adds are listed here.
RECORD_FROM(CGuildContributionRankReward, ThreeRewards) {
    FIELDS(guildContributionRankMin, guildContributionRankMax, guildContributionPercentMin,
           guildContributionPercentMax);
}
RECORD_FROM(CGuildContributionReward, ThreeRewards) { FIELDS(totalConrtibutionExcess, totalConrtibutionUnder); }
RECORD(CGuildEXPData) { FIELDS(guildLevel, guildExp, guildPlayerMaxCount, buffLevel, rewardLevel); }
RECORD(CGuildMarkData) {
    to.field("GuildMarkID", &Self::id);
    to.field("GuildMarkName", &Self::emblem);
}
RECORD(CGuildRaidReward) {
    FIELDS(id, reward_0_type, reward_0_value_0, reward_0_value_1, reward_0_value_2);
    // The grade that GetGuildRaidRewardGrade filters by comes from the column "Grade".
    to.field("Grade", &Self::rewardGrade);
}
RECORD_FROM(CGuildWarReward, ThreeRewards) {
    FIELDS(GuildWarRankMin, GuildWarRankMax, GuildWarPercentMin, GuildWarPercentMax);
    to.field("GuildWarRewardType", &Self::rewardType);
}

} // namespace game
