#include "client/shop/offers/PackageOffers.h"

#include <algorithm>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/model/UserDataManager.h"
#include "client/model/UtilTime.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/settings/StoredKeys.h"
#include "client/shop/ProductRules.h"
#include "client/ui/Screens.h"
#include "client/ui/UtilPanels.h"

namespace game {

using enum PRODUCT_TYPE;

const OfferRow& offerRow(PackageOffer offer) {
    using namespace UtilFunctions;
    using namespace StoredKeys;
    static const OfferRow rows[] = {
        {PackageOffer::Starter,
         starterPackageAssetName,
         LastCheckedStarterPackagePurchase,
         {PACKAGE_STARTER},
         OfferRow::One,
         "starter_package.jpg"},
        {PackageOffer::Season3,
         season3PackageAssetName,
         LastCheckedSeason3PackagePurchase,
         {SEASON3_PACKAGE},
         OfferRow::One,
         "season3_package.jpg"},
        {PackageOffer::Event,
         eventPackageAssetName,
         LastCheckedEventPackagePurchase,
         {EVENT_PACKAGE},
         OfferRow::One,
         "Chuseok_package.jpg",
         "Text_ChuseokPackage_PopUpCloseWarning"},
        {PackageOffer::EventThree,
         eventPackageThreeAssetName,
         LastCheckedEventPackageThreePurchase,
         {KV_EVENT_PACKAGE_THREE1, KV_EVENT_PACKAGE_THREE2, KV_EVENT_PACKAGE_THREE3},
         OfferRow::AllTogether,
         "christmas_package.jpg",
         "Text_EventPackageThree_PopUpCloseWarning",
         "Text_EventPackageThree_PopUp",
         true},
        {PackageOffer::Equipment,
         equipmentPackageAssetName,
         LastCheckedEquipmentPackagePurchase,
         {PACKAGE_EQUIPMENT1, PACKAGE_EQUIPMENT2},
         OfferRow::AllTogether,
         "equipment_package.jpg",
         "Text_EquipmentPackage_PopUpCloseWarning"},
        {PackageOffer::Sequential,
         sequentialPackageAssetName,
         LastCheckedSequentialPackagePurchase,
         {PACKAGE_SEQUENTIAL1, PACKAGE_SEQUENTIAL2, PACKAGE_SEQUENTIAL3, PACKAGE_SEQUENTIAL4},
         OfferRow::InTurn,
         "sequential_package_{0}.jpg",
         "Text_SequentialPackage_PopUpCloseWarning"},
        {PackageOffer::Costume,
         costumePackageAssetName,
         LastCheckedCostumePackagePurchase,
         {KV_COSTUME_PACKAGE_6},
         OfferRow::One,
         "snowflower_package.jpg",
         "Text_CostumePackage_PopUpCloseWarning",
         nullptr,
         true},
        {PackageOffer::Attendance,
         attendancePackagePurchaseAssetName,
         LastCheckedAttendancePackagePurchase,
         {KV_ATTENDANCE_PACKAGE_1, KV_ATTENDANCE_PACKAGE_2, KV_ATTENDANCE_PACKAGE_3},
         OfferRow::One,
         "attendance_package_{0}.jpg",
         nullptr,
         nullptr,
         false,
         false},
    };
    return rows[static_cast<size_t>(offer)];
}

bool wasShownToday(PackageOffer offer) { return !UtilFunctions::CheckAnotherDay(offerRow(offer).shownKey); }
void markShown(PackageOffer offer) { UtilFunctions::StoreNowDateTime(offerRow(offer).shownKey); }

// ---- What is offered ----

// Returns the product of this type that is on sale today. If there are several, takes the first or, with `last`, the
// last one.
static Row<CProductData> onSale(PRODUCT_TYPE type, bool last = false) {
    Row<CProductData> found;
    for (auto& product : GameDataTable::Instance().GetProductDatas(SHOP_TYPE::PACKAGE)) {
        if (product->productType != type || !isOnSale(*product)) continue;
        found = product;
        if (!last) break;
    }
    return found;
}

Rows<CProductData> productsOf(PackageOffer offer) {
    const OfferRow& row = offerRow(offer);
    if (wasShownToday(offer)) return {};
    if (row.kind == OfferRow::AllTogether) {
        // Both equipment packages are offered as long as the first one can be bought.
        const size_t checked = offer == PackageOffer::Equipment ? 1 : row.products.size();
        if (std::any_of(row.products.begin(), row.products.begin() + static_cast<std::ptrdiff_t>(checked), isBlocked))
            return {};
        Rows<CProductData> products;
        for (PRODUCT_TYPE type : row.products) products.push_back(onSale(type, true));
        return std::ranges::count(products, nullptr) == 0 ? products : Rows<CProductData>();
    }
    const int level = user().userinfo->level;
    if (offer == PackageOffer::Starter && (level < Constants::STARTERPACKAGE_POPUP_USERLEVEL_MIN ||
                                           level > Constants::STARTERPACKAGE_POPUP_USERLEVEL_MAX))
        return {};
    const auto type = std::ranges::find_if_not(row.products, isBlocked);
    const Row<CProductData> product = type == row.products.end() ? nullptr : onSale(*type);
    return product ? Rows<CProductData>{product} : Rows<CProductData>();
}

bool followsAnother(PRODUCT_TYPE package) {
    const auto& inTurn = offerRow(PackageOffer::Sequential).products;
    return package != inTurn.front() && std::ranges::count(inTurn, package) > 0;
}

static Row<CProductData> attendancePackage(PRODUCT_TYPE type) {
    const auto* period = user().attendancePackageInformation.find(type);
    const DateTime now = UserDataManager::Now();
    const bool isNow = period && now >= (*period)->opendate && now < (*period)->closedate;
    return isNow && !isBlocked(type) ? onSale(type) : nullptr;
}

Object* openOffer(PackageOffer offer) {
    const auto products = productsOf(offer);
    const OfferRow& row = offerRow(offer);
    if (products.empty()) return nullptr;
    if (row.kind != OfferRow::AllTogether) return OpenPopup(row.panel, *products[0]);
    std::vector<CProductData> all;
    for (auto& product : products) all.push_back(*product);
    return OpenPopup(row.panel, all);
}

Object* openAttendanceOffer(PRODUCT_TYPE type) {
    const auto product = attendancePackage(type);
    return product ? OpenPopup(offerRow(PackageOffer::Attendance).panel, *product) : nullptr;
}

} // namespace game
