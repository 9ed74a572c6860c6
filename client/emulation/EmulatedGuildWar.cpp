#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/CharacterInformation.h"
#include "client/records/GuildWarRecords.h"
#include "client/records/Party.h"
#include "client/records/RewardInformation.h"
#include "client/records/UserPlayData.h"

namespace game {

Request<Shared<WarInfo>> UserDataManagerStandalone::GetGuildWarInfo(Callback<Shared<WarInfo>> onResponse) {
    co_await NotEmulated("GetGuildWarInfo");
}

Request<Shared<GuildWarSituation>> UserDataManagerStandalone::GetGuildWarBattleInfo(
    int camp, Callback<Shared<GuildWarSituation>> onResponse) {
    co_await NotEmulated("GetGuildWarBattleInfo");
}

Request<Shared<std::vector<int>>> UserDataManagerStandalone::GetGuildWarBannedHeroesInfo(
    Callback<Shared<std::vector<int>>> onResponse) {
    co_await NotEmulated("GetGuildWarBannedHeroesInfo");
}

Request<> UserDataManagerStandalone::GetGuildWarDefenceParty(int isCopy, Callback<> onFailure) {
    co_await WaitForRandom();
    co_await GetPartyInfo();
}

Request<> UserDataManagerStandalone::SetGuildWarDefenceParty(Shared<Party> defenceParty, int partyIndex) {
    return SetParty(PARTY_TYPE::GUILD_ARENA_DEFENCE, partyIndex, defenceParty);
}

Request<Shared<Party>, ById<CharacterInformation>> UserDataManagerStandalone::GetGuildWarDefenceDeck(
    int64_t target, int64_t target_guild_id, Callback<Shared<Party>, ById<CharacterInformation>> onResponse1,
    Callback<Shared<Party>, ById<CharacterInformation>> onResponse2) {
    co_await NotEmulated("GetGuildWarDefenceDeck");
}

Request<bool> UserDataManagerStandalone::GetGuildWarJoinIn(Callback<bool> onResponse) {
    co_await NotEmulated("GetGuildWarJoinIn");
}

Request<> UserDataManagerStandalone::SetGuildWarJoinIn(bool bJoinIn) { co_await NotEmulated("SetGuildWarJoinIn"); }

Request<bool> UserDataManagerStandalone::EnterGuildWarBattle(int64_t target_pzguid, int defencePartyIndex,
                                                             Shared<Party> offenceParty, Callback<bool> onResponse) {
    co_await NeedsServer("EnterGuildWarBattle");
}

Request<bool> UserDataManagerStandalone::EnterCheckGuildWarBattle(int64_t target_pzguid, int defencePartyIndex,
                                                                  Shared<Party> offenceParty,
                                                                  Callback<bool> onResponse) {
    co_await NotEmulated("EnterCheckGuildWarBattle");
}

Request<Shared<RewardInformation>, Shared<BattleResultInformation>> UserDataManagerStandalone::LeaveGuildWarBattle(
    int result, Callback<Shared<RewardInformation>, Shared<BattleResultInformation>> response,
    Shared<UserPlayData> playData, std::string battleStatistics) {
    co_await NotEmulated("LeaveGuildWarBattle");
}

} // namespace game
