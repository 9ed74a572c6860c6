#include "client/net/UserDataManagerNetwork.h"
#include "engine/base/Log.h"

namespace game {

Task<> UserDataManagerNetwork::GetGuildWarCurrentSeasonTotalRanking(
    Callback<Shared<TotalSeasonRankingInfo>> onResponse) {
    log::error("[GetGuildWarCurrentSeasonTotalRanking] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetGuildWarPreviousSeasonTotalRanking(
    Callback<Shared<TotalSeasonRankingInfo>> onResponse) {
    log::error("[GetGuildWarPreviousSeasonTotalRanking] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetGuildWarDefenceBattleRecords(
    int prevDate,
    Callback<Shared<GuildWarGuildDetailInfo>, ListOf<BattleRecordInfo>, ListOf<GuildWarInfo>> onResponse) {
    log::error("[GetGuildWarDefenceBattleRecords] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetGuildWarOffenceBattleRecords(
    int prevDate,
    Callback<Shared<GuildWarGuildDetailInfo>, ListOf<BattleRecordInfo>, ListOf<GuildWarInfo>> onResponse) {
    log::error("[GetGuildWarOffenceBattleRecords] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetGuildWarBattleReplayData(int64_t battleId,
                                                           Callback<std::optional<std::string>> onResponse) {
    log::error("[GetGuildWarBattleReplayData] not built yet");
    co_return;
}

} // namespace game
