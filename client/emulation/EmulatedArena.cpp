#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/ArenaRecords.h"
#include "client/records/CharacterInformation.h"
#include "client/records/Party.h"
#include "client/records/RewardInformation.h"
#include "client/records/UserPlayData.h"

namespace game {

Request<bool> UserDataManagerStandalone::GetArenaInfo(Callback<bool> response_perfectrefresh,
                                                      bool ignoreFailureMessage) {
    co_await NotEmulated("GetArenaInfo");
}

Request<Shared<Party>> UserDataManagerStandalone::GetArenaDefenceParty(Callback<Shared<Party>> response) {
    co_await NotEmulated("GetArenaDefenceParty");
}

Request<> UserDataManagerStandalone::SetArenaDefenceParty(Shared<Party> defenceParty) {
    co_await NotEmulated("SetArenaDefenceParty");
}

Request<Shared<Party>, ById<CharacterInformation>> UserDataManagerStandalone::GetArenaOpponentPartyInfo(
    int64_t target_pzguid, Callback<Shared<Party>, ById<CharacterInformation>> response) {
    co_await NotEmulated("GetArenaOpponentPartyInfo");
}

Request<> UserDataManagerStandalone::RefreshArenaOpponents() { co_await NotEmulated("RefreshArenaOpponents"); }

Request<bool> UserDataManagerStandalone::EnterArena(int64_t target_pzguid, int stage, bool bRevenge, int64_t battleID,
                                                    Callback<bool> response) {
    co_await NotEmulated("EnterArena");
}

Request<Shared<RewardInformation>, Shared<ArenaResultInfomation>> UserDataManagerStandalone::LeaveArena(
    int result, Callback<Shared<RewardInformation>, Shared<ArenaResultInfomation>> response,
    Shared<UserPlayData> playData, std::string battleStatistics) {
    co_await NotEmulated("LeaveArena");
}

Request<std::optional<std::string>> UserDataManagerStandalone::GetArenaReplayData(
    bool bDefence, int64_t battleId, Callback<std::optional<std::string>> response) {
    co_await NotEmulated("GetArenaReplayData");
}

Request<Shared<ArenaInfomation>, Shared<RewardInformation>> UserDataManagerStandalone::GetArenaReward(
    Callback<Shared<ArenaInfomation>, Shared<RewardInformation>> response) {
    co_await NotEmulated("GetArenaReward");
}

Request<ListOf<ArenaOpponentInformation>> UserDataManagerStandalone::GetArenaUserRank(
    ARENA_RANK_TYPE listType, int page, Callback<ListOf<ArenaOpponentInformation>> response) {
    co_await NotEmulated("GetArenaUserRank");
}

Request<ListOf<ArenaOpponentInformation>> UserDataManagerStandalone::GetArenaDefenceList(
    Callback<ListOf<ArenaOpponentInformation>> response) {
    co_await NotEmulated("GetArenaDefenceList");
}

Request<ListOf<HallOfHonorInformation>, int> UserDataManagerStandalone::GetHallOfHonor(
    HALL_OF_HONOR_MODE mode, int page, int limit, Callback<ListOf<HallOfHonorInformation>, int> response) {
    co_await NotEmulated("GetHallOfHonor");
}

} // namespace game
