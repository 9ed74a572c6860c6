// Purchase limits of products, and daily bonuses of monthly packages.
#include "client/net/UserDataManagerNetwork.h"
#include "client/records/ShopRecords.h"
#include "engine/base/Log.h"

namespace game {

void UserDataManagerNetwork::SetLimitedGoodsInfo(
    const OrderedMap<std::string, Shared<BuyGoodsInfo>>& limitedGoodsInfo) {
    limitedGoodsInformation.clear();
    for (auto& [name, info] : limitedGoodsInfo) {
        if (auto type = enumTable<PRODUCT_TYPE>().exact(name))
            limitedGoodsInformation.set(static_cast<PRODUCT_TYPE>(*type), info);
        else log::warning("Cannot parse string [{0}] to CProductData.PRODUCT_TYPE", name);
    }
}

void UserDataManagerNetwork::SetDailyBonusInfo(
    const OrderedMap<std::string, Shared<DailyBonusInfo>>& daily_bonus_info) {
    dailyBonusInformation.clear();
    for (auto& [name, info] : daily_bonus_info) dailyBonusInformation.set(info->product_type, info);
}

} // namespace game
