#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

Task<> UserDataManagerStandalone::RequestGuildCheck(Callback<bool> onResponse) {
    return NotEmulated("RequestGuildCheck");
}

Task<> UserDataManagerStandalone::RequestGuildCheckReward(Callback<int> onRewardGrade) {
    return NotEmulated("RequestGuildCheckReward");
}

Task<> UserDataManagerStandalone::RequestGuildRankInfo(Callback<ListOf<GuildInfo>> onResponse) {
    return NotEmulated("RequestGuildRankInfo");
}

Task<> UserDataManagerStandalone::RequestGuildLevelUp(Callback<bool> onResponse) {
    return NotEmulated("RequestGuildLevelUp");
}

Task<> UserDataManagerStandalone::RequestGuildContributionRankReward(Callback<int, int, int> onResponse) {
    return NotEmulated("RequestGuildContributionRankReward");
}

Task<> UserDataManagerStandalone::RequestGuildContributionReward(Callback<int> onResponse) {
    return NotEmulated("RequestGuildContributionReward");
}

Task<> UserDataManagerStandalone::RequestGuildBuff(Callback<bool, int> onResponse) {
    return NotEmulated("RequestGuildBuff");
}

Task<> UserDataManagerStandalone::RequestGuildMark(int emblem, Callback<bool> onResponse) {
    return NotEmulated("RequestGuildMark");
}

Task<> UserDataManagerStandalone::GetGuildHistroy(Callback<ListOf<GuildHistory>> onResponse) {
    return NotEmulated("GetGuildHistroy");
}

Task<> UserDataManagerStandalone::GetGuildPointInfo(Callback<bool, int, int> response) {
    return NotEmulated("GetGuildPointInfo");
}

Task<> UserDataManagerStandalone::BuyGuildShopGoods(PRODUCT_TYPE type, Callback<bool> response) {
    return NotEmulated("BuyGuildShopGoods");
}

Task<> UserDataManagerStandalone::RequestGuildContributionScore(WORLD_TYPE world, int act, int stage,
                                                                DUNGEON_DIFFICULTY difficult, bool bWin,
                                                                Callback<int> onResponse) {
    return NotEmulated("RequestGuildContributionScore");
}

} // namespace game
