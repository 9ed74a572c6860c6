#include "client/emulation/UserDataManagerStandalone.h"
#include "client/model/UtilTime.h"
#include "client/records/ShopRecords.h"

namespace game {

Request<DateTime, ListOf<ShopItemInformation>> UserDataManagerStandalone::GetShopPackageList(
    Callback<DateTime, ListOf<ShopItemInformation>> response) {
    co_await NotEmulated("GetShopPackageList");
}

Request<DateTime, ListOf<ShopItemInformation>> UserDataManagerStandalone::RefreshShopItems(
    Callback<DateTime, ListOf<ShopItemInformation>> response) {
    co_await NotEmulated("RefreshShopItems");
}

Request<Shared<ShopItemInformation>> UserDataManagerStandalone::ShopUnlockSlot(
    Callback<Shared<ShopItemInformation>> response) {
    co_await NotEmulated("ShopUnlockSlot");
}

Request<> UserDataManagerStandalone::BuyShopItem(int package_index) { co_await NotEmulated("BuyShopItem"); }

Request<bool> UserDataManagerStandalone::MileageGoodGet(Callback<bool> response) {
    co_await NotEmulated("MileageGoodGet");
}

Request<> UserDataManagerStandalone::GetLimitedGoodsInfo() {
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

Request<bool, int> UserDataManagerStandalone::GetDailyBonusInfo(PRODUCT_TYPE type, Callback<bool, int> response) {
    co_await NotEmulated("GetDailyBonusInfo");
}

Request<bool> UserDataManagerStandalone::BuyResource(PRODUCT_TYPE type, Callback<bool> responseSuccess,
                                                     std::string optional) {
    co_await NotEmulated("BuyResource");
}

} // namespace game
