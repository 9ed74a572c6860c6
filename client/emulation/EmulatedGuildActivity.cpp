#include "client/emulation/UserDataManagerStandalone.h"
#include "client/records/GuildInfo.h"

namespace game {

Request<bool> UserDataManagerStandalone::RequestGuildCheck(Callback<bool> onResponse) {
    co_await NotEmulated("RequestGuildCheck");
}

Request<int> UserDataManagerStandalone::RequestGuildCheckReward(Callback<int> onRewardGrade) {
    co_await NotEmulated("RequestGuildCheckReward");
}

Request<ListOf<GuildInfo>> UserDataManagerStandalone::RequestGuildRankInfo(Callback<ListOf<GuildInfo>> onResponse) {
    co_await NotEmulated("RequestGuildRankInfo");
}

Request<bool> UserDataManagerStandalone::RequestGuildLevelUp(Callback<bool> onResponse) {
    co_await NotEmulated("RequestGuildLevelUp");
}

Request<int, int, int> UserDataManagerStandalone::RequestGuildContributionRankReward(
    Callback<int, int, int> onResponse) {
    co_await NotEmulated("RequestGuildContributionRankReward");
}

Request<int> UserDataManagerStandalone::RequestGuildContributionReward(Callback<int> onResponse) {
    co_await NotEmulated("RequestGuildContributionReward");
}

Request<bool, int> UserDataManagerStandalone::RequestGuildBuff(Callback<bool, int> onResponse) {
    co_await NotEmulated("RequestGuildBuff");
}

Request<bool> UserDataManagerStandalone::RequestGuildMark(int emblem, Callback<bool> onResponse) {
    co_await NotEmulated("RequestGuildMark");
}

Request<ListOf<GuildHistory>> UserDataManagerStandalone::GetGuildHistroy(Callback<ListOf<GuildHistory>> onResponse) {
    co_await NotEmulated("GetGuildHistroy");
}

Request<bool, int, int> UserDataManagerStandalone::GetGuildPointInfo(Callback<bool, int, int> response) {
    co_await NotEmulated("GetGuildPointInfo");
}

Request<bool> UserDataManagerStandalone::BuyGuildShopGoods(PRODUCT_TYPE type, Callback<bool> response) {
    co_await NotEmulated("BuyGuildShopGoods");
}

Request<int> UserDataManagerStandalone::RequestGuildContributionScore(WORLD_TYPE world, int act, int stage,
                                                                      DUNGEON_DIFFICULTY difficult, bool bWin,
                                                                      Callback<int> onResponse) {
    co_await NotEmulated("RequestGuildContributionScore");
}

} // namespace game
