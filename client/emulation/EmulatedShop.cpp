#include "client/emulation/UserDataManagerStandalone.h"

namespace game {

Task<> UserDataManagerStandalone::GetShopPackageList(
    Callback<DateTime, ListOf<ShopItemInformation>> response) {
    return NotEmulated("GetShopPackageList");
}

Task<> UserDataManagerStandalone::RefreshShopItems(Callback<DateTime, ListOf<ShopItemInformation>> response) {
    return NotEmulated("RefreshShopItems");
}

Task<> UserDataManagerStandalone::ShopUnlockSlot(Callback<Shared<ShopItemInformation>> response) {
    return NotEmulated("ShopUnlockSlot");
}

Task<> UserDataManagerStandalone::BuyShopItem(int package_index) {
    return NotEmulated("BuyShopItem");
}

Task<> UserDataManagerStandalone::MileageGoodGet(Callback<bool> response) {
    return NotEmulated("MileageGoodGet");
}

Task<> UserDataManagerStandalone::GetLimitedGoodsInfo() {
    return NotEmulated("GetLimitedGoodsInfo");
}

Task<> UserDataManagerStandalone::GetDailyBonusInfo(PRODUCT_TYPE type, Callback<bool, int> response) {
    return NotEmulated("GetDailyBonusInfo");
}

Task<> UserDataManagerStandalone::BuyResource(PRODUCT_TYPE type, Callback<bool> responseSuccess,
                                              std::string optional) {
    return NotEmulated("BuyResource");
}

} // namespace game
