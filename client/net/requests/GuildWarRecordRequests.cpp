// Season rankings of the guild war, and the fights of the last days with their battle reports.
#include "client/net/Ask.h"
#include "client/net/requests/NetworkGuildRequests.h"
#include "client/records/GuildWarRecords.h"

namespace game {
namespace {

struct GuildWarRankResult : DefaultResult {
    std::vector<Shared<GuildSeasonRankingInfo>> rank; // sorted by rank
    Shared<MyGuildSeasonRankingInfo> myguild;

    Shared<TotalSeasonRankingInfo> ranking() const {
        return make<TotalSeasonRankingInfo>(TotalSeasonRankingInfo{myguild, rank});
    }
};
struct GuildWarBattleLogResult : DefaultResult {
    Shared<GuildWarGuildDetailInfo> opponent_guild_info;
    ListOf<BattleRecordInfo> list = blank;
    ListOf<GuildWarInfo> result_info = blank; // standings of both guilds
};

NetworkForm battleLogForm(const char* type, int prevDate) {
    NetworkForm form("guildArena/getBattleLog");
    form.AddField("battle_type", type);
    form.AddField("prev_date", prevDate); // days back from today
    return form;
}

} // namespace

Request<Shared<TotalSeasonRankingInfo>> NetworkGuildRequests::GetGuildWarCurrentSeasonTotalRanking(
    Callback<Shared<TotalSeasonRankingInfo>> onResponse) {
    auto answer = co_await Ask<GuildWarRankResult>(NetworkForm("guildArena/getRankList"));
    if (!answer->r) co_return co_await RefusedBox(answer->e);
    onResponse(answer->ranking());
}

Request<Shared<TotalSeasonRankingInfo>> NetworkGuildRequests::GetGuildWarPreviousSeasonTotalRanking(
    Callback<Shared<TotalSeasonRankingInfo>> onResponse) {
    auto answer = co_await Ask<GuildWarRankResult>(NetworkForm("guildArena/getPrevRankList"));
    if (!answer->r) co_return co_await RefusedBox(answer->e);
    onResponse(answer->ranking());
}

Request<Shared<GuildWarGuildDetailInfo>, ListOf<BattleRecordInfo>, ListOf<GuildWarInfo>> NetworkGuildRequests::
    GetGuildWarDefenceBattleRecords(
        int prevDate,
        Callback<Shared<GuildWarGuildDetailInfo>, ListOf<BattleRecordInfo>, ListOf<GuildWarInfo>> onResponse) {
    auto answer = co_await Ask<GuildWarBattleLogResult>(battleLogForm("DEFENCE", prevDate));
    if (!answer->r) co_return co_await RefusedBox(answer->e);
    onResponse(answer->opponent_guild_info, answer->list, answer->result_info);
}

Request<Shared<GuildWarGuildDetailInfo>, ListOf<BattleRecordInfo>, ListOf<GuildWarInfo>> NetworkGuildRequests::
    GetGuildWarOffenceBattleRecords(
        int prevDate,
        Callback<Shared<GuildWarGuildDetailInfo>, ListOf<BattleRecordInfo>, ListOf<GuildWarInfo>> onResponse) {
    auto answer = co_await Ask<GuildWarBattleLogResult>(battleLogForm("ATTACK", prevDate));
    if (!answer->r) co_return co_await RefusedBox(answer->e);
    onResponse(answer->opponent_guild_info, answer->list, answer->result_info);
}

Request<std::optional<std::string>> NetworkGuildRequests::GetGuildWarBattleReplayData(
    int64_t battleId, Callback<std::optional<std::string>> onResponse) {
    NetworkForm form("guildArena/getBattleReplay");
    form.AddField("battle_id", battleId);
    auto answer = co_await Ask<ReplayResult>(form);
    if (!answer->r) co_return co_await RefusedBox(answer->e);
    onResponse(answer->replay);
}

RECORD_FROM(GuildWarRankResult, DefaultResult) { FIELDS(rank, myguild); }
RECORD_FROM(GuildWarBattleLogResult, DefaultResult) { FIELDS(opponent_guild_info, list, result_info); }

} // namespace game
