#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/GuildWarRecords.h"

namespace game {

Request<Shared<TotalSeasonRankingInfo>> UserDataManagerStandalone::GetGuildWarCurrentSeasonTotalRanking(
    Callback<Shared<TotalSeasonRankingInfo>> onResponse) {
    co_await NotEmulated("GetGuildWarCurrentSeasonTotalRanking");
}

Request<Shared<TotalSeasonRankingInfo>> UserDataManagerStandalone::GetGuildWarPreviousSeasonTotalRanking(
    Callback<Shared<TotalSeasonRankingInfo>> onResponse) {
    co_await NotEmulated("GetGuildWarPreviousSeasonTotalRanking");
}

Request<Shared<GuildWarGuildDetailInfo>, ListOf<BattleRecordInfo>, ListOf<GuildWarInfo>> UserDataManagerStandalone::
    GetGuildWarDefenceBattleRecords(
        int prevDate,
        Callback<Shared<GuildWarGuildDetailInfo>, ListOf<BattleRecordInfo>, ListOf<GuildWarInfo>> onResponse) {
    co_await NotEmulated("GetGuildWarDefenceBattleRecords");
}

Request<Shared<GuildWarGuildDetailInfo>, ListOf<BattleRecordInfo>, ListOf<GuildWarInfo>> UserDataManagerStandalone::
    GetGuildWarOffenceBattleRecords(
        int prevDate,
        Callback<Shared<GuildWarGuildDetailInfo>, ListOf<BattleRecordInfo>, ListOf<GuildWarInfo>> onResponse) {
    co_await NotEmulated("GetGuildWarOffenceBattleRecords");
}

Request<std::optional<std::string>> UserDataManagerStandalone::GetGuildWarBattleReplayData(
    int64_t battleId, Callback<std::optional<std::string>> onResponse) {
    co_await NotEmulated("GetGuildWarBattleReplayData");
}

} // namespace game
