#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

Task<> UserDataManagerStandalone::GetGuildWarCurrentSeasonTotalRanking(
    Callback<Shared<TotalSeasonRankingInfo>> onResponse) {
    return NotEmulated("GetGuildWarCurrentSeasonTotalRanking");
}

Task<> UserDataManagerStandalone::GetGuildWarPreviousSeasonTotalRanking(
    Callback<Shared<TotalSeasonRankingInfo>> onResponse) {
    return NotEmulated("GetGuildWarPreviousSeasonTotalRanking");
}

Task<> UserDataManagerStandalone::GetGuildWarDefenceBattleRecords(
    int prevDate,
    Callback<Shared<GuildWarGuildDetailInfo>, ListOf<BattleRecordInfo>, ListOf<GuildWarInfo>> onResponse) {
    return NotEmulated("GetGuildWarDefenceBattleRecords");
}

Task<> UserDataManagerStandalone::GetGuildWarOffenceBattleRecords(
    int prevDate,
    Callback<Shared<GuildWarGuildDetailInfo>, ListOf<BattleRecordInfo>, ListOf<GuildWarInfo>> onResponse) {
    return NotEmulated("GetGuildWarOffenceBattleRecords");
}

Task<> UserDataManagerStandalone::GetGuildWarBattleReplayData(int64_t battleId,
                                                              Callback<std::optional<std::string>> onResponse) {
    return NotEmulated("GetGuildWarBattleReplayData");
}

} // namespace game
