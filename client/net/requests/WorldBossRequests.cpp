#include "client/net/UserDataManagerNetwork.h"
#include "engine/base/Log.h"

namespace game {

Task<> UserDataManagerNetwork::GetWorldBossInfo(Callback<bool, Shared<WorldBossInfo>> response) {
    log::error("[GetWorldBossInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::EnterWorldBoss(int boss_id, std::vector<Shared<Party>> enterParties,
                                              Callback<bool, std::string> onResponse) {
    log::error("[EnterWorldBoss] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetWorldBossScore(
    int boss_id, Callback<bool, Shared<OrderedMap<int64_t, int64_t>>> response) {
    log::error("[GetWorldBossScore] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::LeaveWorldBoss(DungeonLeaveReason reason, Shared<UserPlayData> playData,
                                              int boss_id) {
    log::error("[LeaveWorldBoss] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetWorldBossReward(int boss_id,
                                                  Callback<bool, int64_t, double, int64_t> response) {
    log::error("[GetWorldBossReward] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetWorldBossRankList(
    int boss_id, std::string type, int page,
    Callback<Shared<WorldBossRankInfo>, ListOf<WorldBossRankInfo>> response) {
    log::error("[GetWorldBossRankList] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::EnterCheckWorldBoss(int boss_id, Callback<bool, std::string> onResponse) {
    log::error("[EnterCheckWorldBoss] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetWorldBossPartyInfo(
    int boss_id, int64_t target, bool bPrev, Callback<ListOf<Party>, ById<CharacterInformation>> onResponse) {
    log::error("[GetWorldBossPartyInfo] not built yet");
    co_return;
}

} // namespace game
