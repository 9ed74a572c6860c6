#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

Task<> UserDataManagerStandalone::GetArenaInfo(Callback<bool> response_perfectrefresh, bool ignoreFailureMessage) {
    return NotEmulated("GetArenaInfo");
}

Task<> UserDataManagerStandalone::GetArenaDefenceParty(Callback<Shared<Party>> response) {
    return NotEmulated("GetArenaDefenceParty");
}

Task<> UserDataManagerStandalone::SetArenaDefenceParty(Shared<Party> defenceParty) {
    return NotEmulated("SetArenaDefenceParty");
}

Task<> UserDataManagerStandalone::GetArenaOpponentPartyInfo(
    int64_t target_pzguid, Callback<Shared<Party>, ById<CharacterInformation>> response) {
    return NotEmulated("GetArenaOpponentPartyInfo");
}

Task<> UserDataManagerStandalone::RefreshArenaOpponents() { return NotEmulated("RefreshArenaOpponents"); }

Task<> UserDataManagerStandalone::EnterArena(int64_t target_pzguid, int stage, bool bRevenge, int64_t battleID,
                                             Callback<bool> response) {
    return NotEmulated("EnterArena");
}

Task<> UserDataManagerStandalone::LeaveArena(
    int result, Callback<Shared<RewardInformation>, Shared<ArenaResultInfomation>> response,
    Shared<UserPlayData> playData, std::string battleStatistics) {
    return NotEmulated("LeaveArena");
}

Task<> UserDataManagerStandalone::GetArenaReplayData(bool bDefence, int64_t battleId,
                                                     Callback<std::optional<std::string>> response) {
    return NotEmulated("GetArenaReplayData");
}

Task<> UserDataManagerStandalone::GetArenaReward(
    Callback<Shared<ArenaInfomation>, Shared<RewardInformation>> response) {
    return NotEmulated("GetArenaReward");
}

Task<> UserDataManagerStandalone::GetArenaUserRank(ARENA_RANK_TYPE listType, int page,
                                                   Callback<ListOf<ArenaOpponentInformation>> response) {
    return NotEmulated("GetArenaUserRank");
}

Task<> UserDataManagerStandalone::GetArenaDefenceList(Callback<ListOf<ArenaOpponentInformation>> response) {
    return NotEmulated("GetArenaDefenceList");
}

Task<> UserDataManagerStandalone::GetHallOfHonor(HALL_OF_HONOR_MODE mode, int page, int limit,
                                                 Callback<ListOf<HallOfHonorInformation>, int> response) {
    return NotEmulated("GetHallOfHonor");
}

} // namespace game
