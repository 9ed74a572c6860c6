#include "client/net/UserDataManagerNetwork.h"
#include "engine/base/Log.h"

namespace game {

Task<> UserDataManagerNetwork::GetTowerInfo(Callback<Shared<TowerInfo>> onResponse) {
    log::error("[GetTowerInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetTowerRank(int no, int page, int limit, TOWER_RANK_MODE mode,
                                            Callback<ListOf<TowerRankInfo>, int> onResponse) {
    log::error("[GetTowerRank] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetTowerMyInfo(Callback<Shared<TowerMyInfo>> onResponse) {
    log::error("[GetTowerMyInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetTowerHistory(int no, int limit,
                                               Callback<ListOf<TowerHistoryInfo>> onResponse) {
    log::error("[GetTowerHistory] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetCulvertInfo(Callback<Shared<CulvertInfo>> onResponse) {
    log::error("[GetCulvertInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::CulvertReset(Callback<bool> onResponse) {
    log::error("[CulvertReset] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetChapterRewardInfo() {
    log::error("[GetChapterRewardInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetChapterReward(int64_t id, Callback<Shared<RewardInformation>> response) {
    log::error("[GetChapterReward] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetScenarioHeroInfo(WORLD_TYPE world, int act, int stage,
                                                   DUNGEON_DIFFICULTY difficult,
                                                   Callback<ListOf<CharacterInformationScenario>> response) {
    log::error("[GetScenarioHeroInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::UseScenarioHero(WORLD_TYPE world, int act, int stage,
                                               DUNGEON_DIFFICULTY difficult, std::vector<int> slots,
                                               Callback<bool> response) {
    log::error("[UseScenarioHero] not built yet");
    co_return;
}

} // namespace game
