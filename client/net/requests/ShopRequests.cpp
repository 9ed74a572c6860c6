#include "client/net/UserDataManagerNetwork.h"
#include "engine/base/Log.h"

namespace game {

Task<> UserDataManagerNetwork::GetShopPackageList(Callback<DateTime, ListOf<ShopItemInformation>> response) {
    log::error("[GetShopPackageList] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::RefreshShopItems(Callback<DateTime, ListOf<ShopItemInformation>> response) {
    log::error("[RefreshShopItems] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::ShopUnlockSlot(Callback<Shared<ShopItemInformation>> response) {
    log::error("[ShopUnlockSlot] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::BuyShopItem(int package_index) {
    log::error("[BuyShopItem] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::MileageGoodGet(Callback<bool> response) {
    log::error("[MileageGoodGet] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetLimitedGoodsInfo() {
    log::error("[GetLimitedGoodsInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::GetDailyBonusInfo(PRODUCT_TYPE type, Callback<bool, int> response) {
    log::error("[GetDailyBonusInfo] not built yet");
    co_return;
}

Task<> UserDataManagerNetwork::BuyResource(PRODUCT_TYPE type, Callback<bool> responseSuccess,
                                           std::string optional) {
    log::error("[BuyResource] not built yet");
    co_return;
}

} // namespace game
