#include "client/net/UserDataManagerNetwork.h"
#include "engine/base/Log.h"

namespace game {

Task<> UserDataManagerNetwork::GetArenaInfo(Callback<bool> response_perfectrefresh,
                                            bool ignoreFailureMessage) {
    log::error("[GetArenaInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetArenaDefenceParty(Callback<Shared<Party>> response) {
    log::error("[GetArenaDefenceParty] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::SetArenaDefenceParty(Shared<Party> defenceParty) {
    log::error("[SetArenaDefenceParty] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetArenaOpponentPartyInfo(
    int64_t target_pzguid, Callback<Shared<Party>, ById<CharacterInformation>> response) {
    log::error("[GetArenaOpponentPartyInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::RefreshArenaOpponents() {
    log::error("[RefreshArenaOpponents] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::EnterArena(int64_t target_pzguid, int stage, bool bRevenge, int64_t battleID,
                                          Callback<bool> response) {
    log::error("[EnterArena] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::LeaveArena(
    int result, Callback<Shared<RewardInformation>, Shared<ArenaResultInfomation>> response,
    Shared<UserPlayData> playData, std::string battleStatistics) {
    log::error("[LeaveArena] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetArenaReplayData(bool bDefence, int64_t battleId,
                                                  Callback<std::optional<std::string>> response) {
    log::error("[GetArenaReplayData] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetArenaReward(
    Callback<Shared<ArenaInfomation>, Shared<RewardInformation>> response) {
    log::error("[GetArenaReward] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetArenaUserRank(ARENA_RANK_TYPE listType, int page,
                                                Callback<ListOf<ArenaOpponentInformation>> response) {
    log::error("[GetArenaUserRank] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetArenaDefenceList(Callback<ListOf<ArenaOpponentInformation>> response) {
    log::error("[GetArenaDefenceList] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetHallOfHonor(HALL_OF_HONOR_MODE mode, int page, int limit,
                                              Callback<ListOf<HallOfHonorInformation>, int> response) {
    log::error("[GetHallOfHonor] not built yet");
    co_return;
}

} // namespace game
