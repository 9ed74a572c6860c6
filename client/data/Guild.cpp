#include "client/data/Guild.h"

#include "client/data/Tables.h"
#include "client/records/RewardInfo.h"

namespace game {

// ---- Check-ins ----

std::string CGuildAttendReward::GetKey(int guildLevel, int checkCount) {
    return format("{0}_{1}", guildLevel, checkCount);
}

void GameDataTable::Initialize_GuildCheckRewardTable() {
    announceLoad(__func__);
    auto csv = needTable("GuildCheckRewardData");
    eachSoundRow(*csv, [&](int row) {
        auto reward = make<CGuildAttendReward>();
        reward->guildLevel = csv->GetDataInt(row, "RewardClassId");
        reward->checkCount = csv->GetDataInt(row, "CheckOn");
        reward->rewardType01 = csv->GetDataEnum<REWARD_TYPE>(row, "RewardType01");
        reward->GiveValue01 = csv->GetDataInt(row, "GiveValue01");
        reward->rewardType02 = csv->GetDataEnum<REWARD_TYPE>(row, "RewardType02");
        reward->GiveValue02 = csv->GetDataInt(row, "GiveValue02");
        reward->rewardType03 = csv->GetDataEnum<REWARD_TYPE>(row, "RewardType03");
        reward->GiveValue03 = csv->GetDataInt(row, "GiveValue03");
        if (!tables->GuildCheckRewardDatas.contains(reward->KEY()))
            tables->GuildCheckRewardDatas.add(reward->KEY(), reward);
        else
            log::warning(
                "[Initialize_GuildCheckRewardTable] Duplicate key (GuildCheckRewardData Guildlevel:{0}CheckCount :{1})",
                reward->guildLevel, reward->checkCount);
    });
}

Rows<CGuildAttendReward> GameDataTable::GetGuildAttendRewardData(int guildLevel) const {
    auto rewards = rowsOf(tables->GuildCheckRewardDatas);
    std::erase_if(rewards, [&](auto& reward) { return reward->guildLevel != guildLevel; });
    return rewards;
}

// ---- Contributions ----

void GameDataTable::Initialize_GuildContributionBuffTable() {
    announceLoad(__func__);
    auto csv = needTable("GuildContributionBuffData");
    eachSoundRow(*csv, [&](int row) {
        auto kind = [&](std::string_view column) {
            return csv->GetDataEnum<CGuildContributionBuff::GUILD_BUFF>(row, column);
        };
        auto share = [&](std::string_view column) { return csv->GetDataFloat(row, column) / 100; };
        auto buff = make<CGuildContributionBuff>();
        buff->buffClassId = csv->GetDataInt(row, "BuffClassId");
        buff->guildBuffType01 = kind("GuildBuffType01");
        buff->guildBuffValue01 = share("GuildBuffValue01");
        buff->guildBuffType02 = kind("GuildBuffType02");
        buff->guildBuffValue02 = share("GuildBuffValue02");
        buff->guildBuffType03 = kind("GuildBuffType03");
        buff->guildBuffValue03 = share("GuildBuffValue03");
        addFirst(tables->GuildContributionBuffDictDatas, buff->buffClassId, buff,
                 "[Initialize_GuildContributionBuffTable] Duplicate key (GuildContributionBuffData BuffClassId:{0})");
    });
}

void GameDataTable::Initialize_GuildContributionRankRewardTable() {
    announceLoad(__func__);
    auto csv = needTable("GuildContributionRankRewardData");
    eachSoundRow(*csv, [&](int row) {
        auto reward = make<CGuildContributionRankReward>();
        reward->guildContributionRankMin = csv->GetDataInt(row, "GuildContributionRankMin");
        reward->guildContributionRankMax = csv->GetDataInt(row, "GuildContributionRankMax");
        reward->guildContributionPercentMin = csv->GetDataInt(row, "GuildContributionPercentMin");
        reward->guildContributionPercentMax = csv->GetDataInt(row, "GuildContributionPercentMax");
        reward->ReadRewards(*csv, row, "Reward_{0}_Type", "Reward_{0}_Value_{1}");
        tables->GuildContributionRankRewardDatas.push_back(reward);
    });
}

void GameDataTable::Initialize_GuildContributionRewardTable() {
    announceLoad(__func__);
    auto csv = needTable("GuildContributionRewardData");
    eachSoundRow(*csv, [&](int row) {
        auto reward = make<CGuildContributionReward>();
        reward->totalConrtibutionExcess = csv->GetDataInt(row, "TotalConrtibutionExcess");
        reward->totalConrtibutionUnder = csv->GetDataInt(row, "TotalConrtibutionUnder");
        reward->ReadRewards(*csv, row, "Reward_{0}_Type", "Reward_{0}_Value_{1}");
        tables->GuildContributionRewardDatas.push_back(reward);
    });
}

Row<CGuildContributionBuff> GameDataTable::GetGuildContributionBuffData(int buffClassId) const {
    if (auto* buff = tables->GuildContributionBuffDictDatas.find(buffClassId)) return *buff;
    log::warning("[GetGuildContributionBuffData]Not found buffClassId : {0}", buffClassId);
    return nullptr;
}

Rows<CGuildContributionRankReward> GameDataTable::GetGuildContributionRankRewardDatas() const {
    return tables->GuildContributionRankRewardDatas;
}

Row<CGuildContributionRankReward> GameDataTable::GetCurrentContributionRankReward(int rank, int rank_rate) const {
    auto& rewards = tables->GuildContributionRankRewardDatas;
    for (auto& reward : rewards)
        if (reward->IS_IN_RANK() && reward->guildContributionRankMin <= rank &&
            rank <= reward->guildContributionRankMax)
            return reward;
    for (auto& reward : rewards)
        if (!reward->IS_IN_RANK() && reward->guildContributionPercentMin <= rank_rate &&
            rank_rate <= reward->guildContributionPercentMax)
            return reward;
    return nullptr;
}

Rows<CGuildContributionReward> GameDataTable::GetGuildContributionRewardDatas() const {
    return tables->GuildContributionRewardDatas;
}

Row<CGuildContributionReward> GameDataTable::GetCurrentContributionReward(int contribution) const {
    for (auto& reward : tables->GuildContributionRewardDatas)
        if (reward->IsInContribution(contribution)) return reward;
    return nullptr;
}

// ---- Levels and emblems ----

void GameDataTable::Initialize_GuildEXPTable() {
    announceLoad(__func__);
    auto csv = needTable("GuildEXPData");
    eachSoundRow(*csv, [&](int row) {
        auto level = make<CGuildEXPData>();
        level->guildLevel = csv->GetDataInt(row, "GuildLevel");
        level->guildExp = csv->GetDataInt(row, "GuildEXP");
        level->guildPlayerMaxCount = csv->GetDataInt(row, "GuildPlayerMaxCount");
        level->buffLevel = csv->GetDataInt(row, "BuffLevel");
        level->rewardLevel = csv->GetDataInt(row, "RewardLevel");
        addFirst(tables->GuildEXPDatas, level->guildLevel, level,
                 "[Initialize_GuildEXPTable] Duplicate key (GuildEXPData Guildlevel:{0})");
    });
}

Row<CGuildEXPData> GameDataTable::GetGuildEXPData(int guildLevel) const {
    auto* level = tables->GuildEXPDatas.find(guildLevel);
    return level ? *level : make<CGuildEXPData>();
}
Rows<CGuildEXPData> GameDataTable::GetGuildExpDatas() const { return rowsOf(tables->GuildEXPDatas); }

void GameDataTable::Initialize_GuildMarkTable() {
    announceLoad(__func__);
    auto csv = needTable("GuildMarkData");
    eachSoundRow(*csv, [&](int row) {
        auto mark = make<CGuildMarkData>();
        mark->id = csv->GetDataInt(row, "GuildMarkID");
        mark->emblem = csv->GetData(row, "GuildMarkName");
        addFirst(tables->GuildMarkDatas, mark->id, mark,
                 "[Initialize_GuildMarkTable] Duplicate key (GuildMarkData ID:{0})");
    });
}

Rows<CGuildMarkData> GameDataTable::GetGuildMarkDatas() const { return rowsOf(tables->GuildMarkDatas); }
Row<CGuildMarkData> GameDataTable::GetGuildMarkData(int emblem) const {
    auto* mark = tables->GuildMarkDatas.find(emblem);
    return mark ? *mark : make<CGuildMarkData>();
}

// ---- Raids and wars ----

void GameDataTable::Initialize_GuildRaidRewardTable() {
    announceLoad(__func__);
    auto csv = needTable("GuildRaidRewardData");
    eachSoundRow(*csv, [&](int row) {
        auto reward = make<CGuildRaidReward>();
        reward->id = csv->GetDataInt(row, "id");
        reward->rewardGrade = csv->GetDataEnum<GUILD_RAID_GRADE>(row, "Grade");
        reward->reward_0_type = csv->GetDataEnum<REWARD_TYPE>(row, "reward_0_type");
        reward->reward_0_value_0 = csv->GetData(row, "reward_0_value_0");
        reward->reward_0_value_1 = csv->GetData(row, "reward_0_value_1");
        reward->reward_0_value_2 = csv->GetData(row, "reward_0_value_2");
        addFirst(tables->GuildRaidRewardDatas, reward->id, reward,
                 "[Initialize_GuildRaidRewardTable] Duplicate key (GuildRaidRward id:{0})");
    });
}

Rows<CGuildRaidReward> GameDataTable::GetGuildRaidRewardInfos() const { return rowsOf(tables->GuildRaidRewardDatas); }

Rows<CGuildRaidReward> GameDataTable::GetGuildRaidRewardGrade(GUILD_RAID_GRADE grade) const {
    auto rewards = GetGuildRaidRewardInfos();
    std::erase_if(rewards, [&](auto& reward) { return reward->rewardGrade != grade; });
    return rewards;
}

void GameDataTable::Initialize_GuildWarRewardTable() {
    announceLoad(__func__);
    auto csv = needTable("GuildWarRewardData");
    eachSoundRow(*csv, [&](int row) {
        auto reward = make<CGuildWarReward>();
        reward->rewardType = csv->GetDataEnum<GuildWarRewardType>(row, "GuildWarRewardType");
        reward->GuildWarRankMin = csv->GetDataInt(row, "GuildWarRankMin");
        reward->GuildWarRankMax = csv->GetDataInt(row, "GuildWarRankMax");
        reward->GuildWarPercentMin = csv->GetDataInt(row, "GuildWarPercentMin");
        reward->GuildWarPercentMax = csv->GetDataInt(row, "GuildWarPercentMax");
        reward->ReadRewards(*csv, row, "Reward_{0}_Type", "Reward_{0}_Value_{1}");
        tables->GuildWarRewardDatas.push_back(reward);
    });
}

Rows<CGuildWarReward> GameDataTable::GetGuildWarRankRewardDatas() const { return tables->GuildWarRewardDatas; }

Rows<CGuildWarReward> GameDataTable::GetGuildWarRewards(GuildWarRewardType type) const {
    auto rewards = tables->GuildWarRewardDatas;
    std::erase_if(rewards, [&](auto& reward) { return reward->rewardType != type; });
    return rewards;
}

Row<CGuildWarReward> GameDataTable::GetCurrentWarRankReward(int rank, int rank_rate) const {
    auto& rewards = tables->GuildWarRewardDatas;
    for (auto& reward : rewards)
        if (reward->IS_IN_RANK() && reward->GuildWarRankMin <= rank && rank <= reward->GuildWarRankMax) return reward;
    for (auto& reward : rewards)
        if (!reward->IS_IN_RANK() && reward->GuildWarPercentMin <= rank_rate && rank_rate <= reward->GuildWarPercentMax)
            return reward;
    return nullptr;
}

} // namespace game
