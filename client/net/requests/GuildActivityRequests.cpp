#include "client/net/UserDataManagerNetwork.h"
#include "engine/base/Log.h"

namespace game {

Task<> UserDataManagerNetwork::RequestGuildCheck(Callback<bool> onResponse) {
    log::error("[RequestGuildCheck] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::RequestGuildCheckReward(Callback<int> onRewardGrade) {
    log::error("[RequestGuildCheckReward] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::RequestGuildRankInfo(Callback<ListOf<GuildInfo>> onResponse) {
    log::error("[RequestGuildRankInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::RequestGuildLevelUp(Callback<bool> onResponse) {
    log::error("[RequestGuildLevelUp] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::RequestGuildContributionRankReward(Callback<int, int, int> onResponse) {
    log::error("[RequestGuildContributionRankReward] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::RequestGuildContributionReward(Callback<int> onResponse) {
    log::error("[RequestGuildContributionReward] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::RequestGuildBuff(Callback<bool, int> onResponse) {
    log::error("[RequestGuildBuff] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::RequestGuildMark(int emblem, Callback<bool> onResponse) {
    log::error("[RequestGuildMark] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetGuildHistroy(Callback<ListOf<GuildHistory>> onResponse) {
    log::error("[GetGuildHistroy] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetGuildPointInfo(Callback<bool, int, int> response) {
    log::error("[GetGuildPointInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::BuyGuildShopGoods(PRODUCT_TYPE type, Callback<bool> response) {
    log::error("[BuyGuildShopGoods] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::RequestGuildContributionScore(WORLD_TYPE world, int act, int stage,
                                                             DUNGEON_DIFFICULTY difficult, bool bWin,
                                                             Callback<int> onResponse) {
    log::error("[RequestGuildContributionScore] not built yet");
    co_return;
}

} // namespace game
