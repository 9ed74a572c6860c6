#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

Task<> UserDataManagerStandalone::GetGuildWarInfo(Callback<Shared<WarInfo>> onResponse) {
    return NotEmulated("GetGuildWarInfo");
}

Task<> UserDataManagerStandalone::GetGuildWarBattleInfo(int camp, Callback<Shared<GuildWarSituation>> onResponse) {
    return NotEmulated("GetGuildWarBattleInfo");
}

Task<> UserDataManagerStandalone::GetGuildWarBannedHeroesInfo(Callback<Shared<std::vector<int>>> onResponse) {
    return NotEmulated("GetGuildWarBannedHeroesInfo");
}

Task<> UserDataManagerStandalone::GetGuildWarDefenceParty(int isCopy, Callback<> onFailure) {
    co_await WaitForRandom();
    co_await GetPartyInfo();
}

Task<> UserDataManagerStandalone::SetGuildWarDefenceParty(Shared<Party> defenceParty, int partyIndex) {
    return NotEmulated("SetGuildWarDefenceParty");
}

Task<> UserDataManagerStandalone::GetGuildWarDefenceDeck(
    int64_t target, int64_t target_guild_id, Callback<Shared<Party>, ById<CharacterInformation>> onResponse1,
    Callback<Shared<Party>, ById<CharacterInformation>> onResponse2) {
    return NotEmulated("GetGuildWarDefenceDeck");
}

Task<> UserDataManagerStandalone::GetGuildWarJoinIn(Callback<bool> onResponse) {
    return NotEmulated("GetGuildWarJoinIn");
}

Task<> UserDataManagerStandalone::SetGuildWarJoinIn(bool bJoinIn) { return NotEmulated("SetGuildWarJoinIn"); }

Task<> UserDataManagerStandalone::EnterGuildWarBattle(int64_t target_pzguid, int defencePartyIndex,
                                                      Shared<Party> offenceParty, Callback<bool> onResponse) {
    return NotEmulated("EnterGuildWarBattle");
}

Task<> UserDataManagerStandalone::EnterCheckGuildWarBattle(int64_t target_pzguid, int defencePartyIndex,
                                                           Shared<Party> offenceParty, Callback<bool> onResponse) {
    return NotEmulated("EnterCheckGuildWarBattle");
}

Task<> UserDataManagerStandalone::LeaveGuildWarBattle(
    int result, Callback<Shared<RewardInformation>, Shared<BattleResultInformation>> response,
    Shared<UserPlayData> playData, std::string battleStatistics) {
    return NotEmulated("LeaveGuildWarBattle");
}

} // namespace game
