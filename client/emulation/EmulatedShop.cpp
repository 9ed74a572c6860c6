#include "client/emulation/UserDataManagerStandalone.h"
#include "client/model/UtilTime.h"

namespace game {

Task<> UserDataManagerStandalone::GetShopPackageList(Callback<DateTime, ListOf<ShopItemInformation>> response) {
    return NotEmulated("GetShopPackageList");
}

Task<> UserDataManagerStandalone::RefreshShopItems(Callback<DateTime, ListOf<ShopItemInformation>> response) {
    return NotEmulated("RefreshShopItems");
}

Task<> UserDataManagerStandalone::ShopUnlockSlot(Callback<Shared<ShopItemInformation>> response) {
    return NotEmulated("ShopUnlockSlot");
}

Task<> UserDataManagerStandalone::BuyShopItem(int package_index) { return NotEmulated("BuyShopItem"); }

Task<> UserDataManagerStandalone::MileageGoodGet(Callback<bool> response) { return NotEmulated("MileageGoodGet"); }

Task<> UserDataManagerStandalone::GetLimitedGoodsInfo() {
    co_await WaitForRandom();
    const std::string lastTime = "LastUpdatedLimitedGoodsDate";
    auto offer = [this](PRODUCT_TYPE type, bool enable) {
        auto goods = make<BuyGoodsInfo>();
        goods->buy_enable = enable;
        limitedGoodsInformation.set(type, goods);
    };
    if (!limitedGoodsInformation.empty() && UtilFunctions::CheckAnotherWeek(lastTime)) {
        offer(PRODUCT_TYPE::PACKAGE_EQUIPMENT1, true);
        offer(PRODUCT_TYPE::PACKAGE_EQUIPMENT2, true);
    }
    if (!limitedGoodsInformation.empty() && UtilFunctions::CheckAnotherMonth(lastTime)) {
        offer(PRODUCT_TYPE::PACKAGE_SEQUENTIAL1, true);
        offer(PRODUCT_TYPE::PACKAGE_SEQUENTIAL2, false); // each opens the next
        offer(PRODUCT_TYPE::PACKAGE_SEQUENTIAL3, false);
        offer(PRODUCT_TYPE::PACKAGE_SEQUENTIAL4, false);
    }
    if (!limitedGoodsInformation.contains(PRODUCT_TYPE::GUERRILLACOST_1)) offer(PRODUCT_TYPE::GUERRILLACOST_1, true);

    auto package = make<AttendancePackageInformation>();
    package->product_type = PRODUCT_TYPE::KV_ATTENDANCE_PACKAGE_1;
    package->opendate = Today().addDays(-1);
    package->closedate = Today().addDays(6).addSeconds(-1);
    attendancePackageInformation = {{package->product_type, package}};
    UtilFunctions::StoreNowDateTime(lastTime);
}

Task<> UserDataManagerStandalone::GetDailyBonusInfo(PRODUCT_TYPE type, Callback<bool, int> response) {
    return NotEmulated("GetDailyBonusInfo");
}

Task<> UserDataManagerStandalone::BuyResource(PRODUCT_TYPE type, Callback<bool> responseSuccess, std::string optional) {
    return NotEmulated("BuyResource");
}

} // namespace game
