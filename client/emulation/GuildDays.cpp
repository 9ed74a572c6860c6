// Simulates the days and weeks of all guilds: the points that members earn, and the rewards of the player's guild.
#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/data/Guild.h"
#include "client/data/Stages.h"
#include "client/emulation/Beginning.h"
#include "client/emulation/GuildWars.h"
#include "client/emulation/GuildWork.h"
#include "client/emulation/Guilds.h"
#include "client/model/UtilTime.h"
#include "client/records/LobbyRecords.h"
#include "client/records/RewardInfo.h"
#include "client/records/UserInfo.h"

namespace game {

GuildMemberInformation& Guilds::Self() const { return *playerIn(*own->guild_members, player.userinfo->pzguid); }

void Guilds::Follow() {
    constexpr int maxDays = 31; // after a longer absence, only the last 31 days are simulated
    const DateTime now = UserDataManager::Now();
    if (day.livedUntil == DateTime()) { // a new account
        day.livedUntil = now;
        day.hasContributionReward = day.hasRankReward = !player.beginning->HasPast();
    }
    if (UserDataManagerStandalone::WasSetBack(day.livedUntil)) EndDay(now);
    if (now < day.livedUntil) return;
    day.livedUntil = std::max(day.livedUntil, now.addDays(-maxDays));
    while (day.livedUntil.date() < now.date()) {
        const DateTime next = day.livedUntil.date().addDays(1);
        LiveUntil(next.addSeconds(-1));
        EndDay(next);
    }
    LiveUntil(now);
}

void Guilds::LiveUntil(DateTime until) {
    const DateTime from = std::exchange(day.livedUntil, until);
    if (!guildList) return;
    if (own) {
        MeetCallers(from, until);
        NoteVisits(from, until);
    }
    for (auto& guild : *guildList) {
        for (auto& member : *guild->guild_members)
            if (member->pzguid != player.userinfo->pzguid)
                guild->exp += workOf(member->pzguid, std::max(from, MemberSince(member->pzguid)), until);
        Grow(*guild);
        CountWork(*guild, until);
    }
}

void Guilds::EndDay(DateTime next) {
    const bool endsWeek = UtilFunctions::WeekOf(next) > UtilFunctions::WeekOf(day.livedUntil);
    if (Thanks()) SendThanks(); // the player has not collected the attendance reward
    if (endsWeek) SendLastRewards();
    Day begun{.livedUntil = next,
              .unpaidWork = day.unpaidWork,
              .lastGuild = day.lastGuild,
              .hasContributionReward = day.hasContributionReward,
              .hasRankReward = day.hasRankReward};
    if (endsWeek) { // a player who has joined on the last day gets no rewards for the week, unless he has earned points
        const bool hasServed = own && (life->joined.date() < day.livedUntil.date() || Self().weekContribution > 0);
        begun.lastGuild = hasServed ? own->id : 0;
        begun.hasContributionReward = begun.hasRankReward = !hasServed;
    }
    player.userinfo->myGuildWarTodayAttackCount = 0;
    if (guildList) {
        if (endsWeek) CloseWeek();
        for (auto& guild : *guildList) guild->prevCheckCount = guild->checkCount;
    }
    if (own) {
        GuildMemberInformation& self = Self();
        self.bTodayAttendanced = false;
        begun.unpaidWork += std::exchange(self.todayContribution, 0);
        if (endsWeek) self.weekContribution = 0;
    }
    day = begun;
}

DateTime Guilds::MemberSince(int64_t other) const {
    const auto newcomer = newcomers.find(other);
    return newcomer == newcomers.end() ? DateTime() : newcomer->second;
}

void Guilds::CountWork(GuildInfo& guild, DateTime when) const {
    guild.checkCount = guild.todayContributionTotal = guild.weekContributionTotal = 0;
    for (auto& member : *guild.guild_members) {
        if (const int64_t id = member->pzguid; id != player.userinfo->pzguid) {
            const DateTime since = MemberSince(id);
            const auto visit = visitOf(id, when);
            member->bTodayAttendanced = visit && since <= *visit && *visit <= when;
            member->todayContribution = workOf(id, std::max(since, when.date()), when);
            member->weekContribution = workOf(id, std::max(since, UtilFunctions::WeekOf(when)), when);
            member->lastPlayTime = lastSeen(id, when);
        }
        guild.checkCount += member->bTodayAttendanced;
        guild.todayContributionTotal += member->todayContribution;
        guild.weekContributionTotal += member->weekContribution;
    }
    if (!guild.awaiting_members) return;
    for (auto& caller : *guild.awaiting_members) caller->lastPlayTime = lastSeen(caller->pzguid, when);
}

void Guilds::SendLastRewards() {
    if (!own && day.lastGuild == 0) return;
    const GameDataTable& tables = GameDataTable::Instance();
    const Week last = LastWeek();
    if (const auto row = tables.GetCurrentContributionReward(last.total); row && !day.hasContributionReward)
        player.SendMail("Text_GuildPopup_ContributionReward_Title", row->REWARD_INFOS());
    if (const auto row = tables.GetCurrentContributionRankReward(last.rank, last.percent); row && !day.hasRankReward)
        player.SendMail("Text_GuildPopup_ContributionRankReward_Title", row->REWARD_INFOS());
}

int Guilds::TakePay() { return (std::exchange(day.unpaidWork, 0) + 1) / 2; } // one coin for two points, rounded up

void Guilds::SendEarnings() {
    constexpr int maxPerMail = Constants::USER_GUILDPOINTMAX;
    if (Thanks()) SendThanks();
    day.unpaidWork += std::exchange(Self().todayContribution, 0);
    for (int coins = TakePay() + std::exchange(life->raidReward, 0); coins > 0; coins -= maxPerMail)
        player.SendMail("Text_Guild_GetPoint_Title",
                        {{REWARD_TYPE::GUILD_POINT, std::to_string(std::min(coins, maxPerMail))}});
}

void Guilds::CloseWeek() {
    Rank();
    lastWeeks.clear();
    for (auto& guild : *guildList) lastWeeks[guild->id] = {guild->rank, guild->pct(), guild->weekContributionTotal};
}

Guilds::Week Guilds::LastWeek() { return lastWeeks[day.lastGuild != 0 ? day.lastGuild : own->id]; }

void Guilds::TellNews(LobbyNewInfo& news) {
    Follow();
    if (!own) return;
    GuildWars::Of(player).Follow();
    news.guildRaid = news.guildArena = true;
    news.guildAttendance = !day.hasSigned;
    news.guildAttendanceReward = Thanks() != nullptr;
    news.guildContributionReward = !day.hasContributionReward || !day.hasRankReward;
}

// Returns the best attendance reward for which enough members have checked in today; null: none.
static Row<CGuildAttendReward> thanksOf(const GuildInfo& guild) {
    Row<CGuildAttendReward> best;
    for (auto& row : GameDataTable::Instance().GetGuildAttendRewardData(guild.level))
        if (row->checkCount <= guild.checkCount && (!best || row->checkCount > best->checkCount)) best = row;
    return best;
}
Row<CGuildAttendReward> Guilds::Thanks() const {
    return own && day.hasSigned && !day.hasThanks ? thanksOf(*own) : nullptr;
}

void Guilds::SendThanks() {
    const auto row = Thanks();
    player.SendMail("Text_GuildPopup_AttendReward_Title", {{row->rewardType01, std::to_string(row->GiveValue01)},
                                                           {row->rewardType02, std::to_string(row->GiveValue02)},
                                                           {row->rewardType03, std::to_string(row->GiveValue03)}});
    day.hasThanks = true;
}

void Guilds::Rank() {
    std::vector<Shared<GuildInfo>> sorted = *All();
    // Guilds with equal points, such as 0 on Monday morning, are sorted by last week's points.
    std::ranges::stable_sort(sorted, std::greater(), [this](auto& guild) {
        return std::pair(guild->weekContributionTotal, lastWeeks[guild->id].total);
    });
    for (int rank = 1; auto& guild : sorted) {
        guild->rank = rank++;
        guild->total = rankedGuilds;
    }
}

int Guilds::Contribute(const WorldDungeonRewardData& stage, bool hasWon) {
    Follow();
    if (!own) return 0;
    const int points = hasWon ? stage.winPoint : stage.losePoint;
    GuildMemberInformation& self = Self();
    for (int* count : {&self.todayContribution, &self.weekContribution, &own->todayContributionTotal,
                       &own->weekContributionTotal, &own->exp})
        *count += points;
    Grow(*own);
    return points;
}

bool Guilds::RaiseLevel(GuildInfo& guild) {
    const GameDataTable& tables = GameDataTable::Instance();
    const int needed = tables.GetGuildEXPData(guild.level)->guildExp;
    if (guild.level >= Constants::GUILD_MAX_LEVEL || guild.exp < needed) return false;
    guild.exp -= needed;
    guild.level++;
    guild.max_members = tables.GetGuildEXPData(guild.level)->guildPlayerMaxCount;
    return true;
}

void Guilds::Grow(GuildInfo& guild) const {
    if (guild.owner == player.userinfo->pzguid) return;
    while (RaiseLevel(guild)) {}
}

} // namespace game
