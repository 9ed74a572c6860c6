// What members of a guild look up about its wars: the fights of the last days and the rankings of the seasons.
#include <algorithm>
#include <tuple>

#include "client/emulation/GeneratedPlayers.h"
#include "client/emulation/GuildWars.h"
#include "client/emulation/Guilds.h"
#include "client/emulation/requests/EmulatedGuildRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildInfo.h"

namespace game {

// ---- Rankings ----

static GuildMemberInformation masterOf(const GuildInfo& guild) {
    if (guild.guild_members)
        for (auto& member : *guild.guild_members)
            if (member->pzguid == guild.owner) return *member;
    return {};
}

static Shared<TotalSeasonRankingInfo> rankingWith(std::vector<Shared<GuildSeasonRankingInfo>> places,
                                                  const GuildInfo& own) {
    auto ranking = make<TotalSeasonRankingInfo>();
    std::erase_if(places, [](auto& place) { return place->win + place->draw + place->lose == 0; });
    for (auto& place : places)
        if (place->id == own.id)
            ranking->myGuildInfo = make<MyGuildSeasonRankingInfo>(MyGuildSeasonRankingInfo{*place, masterOf(own).name});
    ranking->top100 = std::move(places);
    return ranking;
}

Request<Shared<TotalSeasonRankingInfo>> EmulatedGuildRequests::GetGuildWarCurrentSeasonTotalRanking(
    Callback<Shared<TotalSeasonRankingInfo>> onResponse) {
    co_await WaitForRandom();
    GuildWars& wars = GuildWars::Of(*this);
    const auto war = wars.Present();
    onResponse(war ? rankingWith(wars.SeasonPlaces(), *Guilds::Of(*this).own) : nullptr);
    co_await nextFrame();
}

Request<Shared<TotalSeasonRankingInfo>> EmulatedGuildRequests::GetGuildWarPreviousSeasonTotalRanking(
    Callback<Shared<TotalSeasonRankingInfo>> onResponse) {
    co_await WaitForRandom();
    Guilds& guilds = Guilds::Of(*this);
    const auto war = GuildWars::Of(*this).Present();
    if (!war) co_return onResponse(nullptr);
    const DateTime end = GuildWarSeason::BeginOf(war->today.date);
    onResponse(rankingWith(State<GuildWarSeason>().Ranking(*guilds.All(), end.addDays(-GuildWarSeason::days), end),
                           *guilds.own));
    co_await nextFrame();
}

// ---- Fights ----

static const GuildWarLife::Day* dayOf(const GuildWarLife& war, int daysBack) {
    if (daysBack == 0) return &war.today;
    const auto day = std::ranges::find(war.past, UserDataManager::Today().addDays(-daysBack), &GuildWarLife::Day::date);
    return day == war.past.end() ? nullptr : &*day;
}

static Shared<GuildWarGuildDetailInfo> detailOf(const GuildInfo& guild) {
    auto detail = make<GuildWarGuildDetailInfo>();
    detail->id = guild.id;
    detail->name = guild.name;
    detail->level = guild.level;
    detail->emblem = guild.emblem;
    detail->leader = guild.owner;
    const GuildMemberInformation master = masterOf(guild);
    detail->leader_name = master.name;
    std::tie(detail->leader_vnum, detail->leader_cnum) = lookOf(master.leaderInfo.get());
    return detail;
}

static ListOf<GuildWarInfo> standingsOf(const GuildWarLife::Day& day) {
    auto standings = make<std::vector<Shared<GuildWarInfo>>>();
    standings->push_back(make<GuildWarInfo>(day.own));
    if (day.opponent) standings->push_back(make<GuildWarInfo>(day.other));
    return standings;
}

using RecordCallback = Callback<Shared<GuildWarGuildDetailInfo>, ListOf<BattleRecordInfo>, ListOf<GuildWarInfo>>;

static void tellFights(const Shared<GuildWarLife>& war, int daysBack,
                       std::vector<Shared<BattleRecordInfo>> GuildWarLife::Day::* fights,
                       const RecordCallback& onResponse) {
    const GuildWarLife::Day* day = war ? dayOf(*war, daysBack) : nullptr;
    if (day)
        onResponse(day->opponent ? detailOf(*day->opponent) : nullptr,
                   make<std::vector<Shared<BattleRecordInfo>>>(day->*fights), standingsOf(*day));
}

Request<Shared<GuildWarGuildDetailInfo>, ListOf<BattleRecordInfo>, ListOf<GuildWarInfo>> EmulatedGuildRequests::
    GetGuildWarDefenceBattleRecords(int prevDate, RecordCallback onResponse) {
    co_await WaitForRandom();
    tellFights(GuildWars::Of(*this).Present(), prevDate, &GuildWarLife::Day::defences, onResponse);
}

Request<Shared<GuildWarGuildDetailInfo>, ListOf<BattleRecordInfo>, ListOf<GuildWarInfo>> EmulatedGuildRequests::
    GetGuildWarOffenceBattleRecords(int prevDate, RecordCallback onResponse) {
    co_await WaitForRandom();
    tellFights(GuildWars::Of(*this).Present(), prevDate, &GuildWarLife::Day::attacks, onResponse);
}

// Returns the statistics of one of the player's own fights. All other fights are made up and have no statistics.
Request<std::optional<std::string>> EmulatedGuildRequests::GetGuildWarBattleReplayData(
    int64_t battleId, Callback<std::optional<std::string>> onResponse) {
    co_await WaitForRandom();
    const auto& war = GuildWars::Of(*this).war;
    const auto report = war ? war->reports.find(battleId) : std::map<int64_t, std::string>::iterator();
    if (war && report != war->reports.end()) onResponse(report->second);
    else onResponse(std::nullopt);
    co_await nextFrame();
}

} // namespace game
