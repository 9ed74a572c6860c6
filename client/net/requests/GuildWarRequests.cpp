#include "client/net/UserDataManagerNetwork.h"
#include "engine/base/Log.h"

namespace game {

Task<> UserDataManagerNetwork::GetGuildWarInfo(Callback<Shared<WarInfo>> onResponse) {
    log::error("[GetGuildWarInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetGuildWarBattleInfo(int camp,
                                                     Callback<Shared<GuildWarSituation>> onResponse) {
    log::error("[GetGuildWarBattleInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetGuildWarBannedHeroesInfo(Callback<Shared<std::vector<int>>> onResponse) {
    log::error("[GetGuildWarBannedHeroesInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetGuildWarDefenceParty(int isCopy, Callback<> onFailure) {
    log::error("[GetGuildWarDefenceParty] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::SetGuildWarDefenceParty(Shared<Party> defenceParty, int partyIndex) {
    log::error("[SetGuildWarDefenceParty] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetGuildWarDefenceDeck(
    int64_t target, int64_t target_guild_id, Callback<Shared<Party>, ById<CharacterInformation>> onResponse1,
    Callback<Shared<Party>, ById<CharacterInformation>> onResponse2) {
    log::error("[GetGuildWarDefenceDeck] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetGuildWarJoinIn(Callback<bool> onResponse) {
    log::error("[GetGuildWarJoinIn] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::SetGuildWarJoinIn(bool bJoinIn) {
    log::error("[SetGuildWarJoinIn] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::EnterGuildWarBattle(int64_t target_pzguid, int defencePartyIndex,
                                                   Shared<Party> offenceParty, Callback<bool> onResponse) {
    log::error("[EnterGuildWarBattle] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::EnterCheckGuildWarBattle(int64_t target_pzguid, int defencePartyIndex,
                                                        Shared<Party> offenceParty,
                                                        Callback<bool> onResponse) {
    log::error("[EnterCheckGuildWarBattle] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::LeaveGuildWarBattle(
    int result, Callback<Shared<RewardInformation>, Shared<BattleResultInformation>> response,
    Shared<UserPlayData> playData, std::string battleStatistics) {
    log::error("[LeaveGuildWarBattle] not built yet");
    co_return;
}

} // namespace game
