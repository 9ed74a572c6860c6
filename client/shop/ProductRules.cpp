#include "client/shop/ProductRules.h"

#include "client/data/GameDataTable.h"
#include "client/data/GivenAtOnce.h"
#include "client/data/Quests.h"
#include "client/data/Shop.h"
#include "client/model/UserDataManager.h"
#include "client/model/UtilTime.h"
#include "client/records/EventRecords.h"
#include "client/records/ShopRecords.h"
#include "client/records/UserInfo.h"
#include "client/shop/offers/PackageOffers.h"
#include "engine/base/Format.h"
#include "engine/widgets/Localization.h"

namespace game {

using enum PRODUCT_TYPE;

const BuyGoodsInfo* purchasesOf(PRODUCT_TYPE type) {
    const auto* bought = user().limitedGoodsInformation.find(type);
    return bought ? bought->get() : nullptr;
}
int purchaseCount(PRODUCT_TYPE type) {
    const BuyGoodsInfo* bought = purchasesOf(type);
    return bought ? bought->buy_count : 0;
}
bool isBlocked(PRODUCT_TYPE type) {
    const BuyGoodsInfo* bought = purchasesOf(type);
    return bought && !bought->buy_enable;
}
bool isOnSale(const CProductData& product) {
    return !UtilFunctions::CheckProductTime(product) && !UtilFunctions::CheckProductOpenDay(product);
}
Price nextPrice(const CProductData& product) {
    return priceOf(product.priceType1, product.GetBuyPrice1(purchaseCount(product.productType)));
}

Price nextPrice(PRODUCT_TYPE type) {
    const auto products = GameDataTable::Instance().FindProductByProductType(type);
    if (products.empty()) throw MissingKeyError(format("There is no product {0}", enumText(type)));
    return nextPrice(*products.front());
}

std::string entriesQuestion(PRODUCT_TYPE entries, const std::string& why) {
    const auto price = nextPrice(entries).at(0).amount; // throws if a server's tables lack the product
    const int amount = GameDataTable::Instance().FindProductByProductType(entries).front()->GiveValue;
    return localized("Text_Dungeon_BuyEntries", localized(why), amount, price);
}

bool isListed(const CProductData& product) {
    const int level = user().userinfo->level;
    const bool isOutgrown = product.buyExposedLimitLevel >= 1 && purchaseCount(product.productType) >= 1 &&
                            level >= product.buyExposedLimitLevel;
    return product.visibleType && isOnSale(product) && (product.buyLimitLevel < 1 || level <= product.buyLimitLevel) &&
           !isOutgrown;
}

// Whether the player must get the last daily gift of a package before he can buy the package again. This is so if the
// gifts run on into the next month.
static bool waitsForLastGift(PRODUCT_TYPE type) {
    const auto* status = user().attendanceProductsInformation.find(type);
    if (!status || (*status)->bonus_expire <= UserDataManager::Now()) return false;
    const DateTime end = (*status)->bonus_expire;
    const auto gifts = GameDataTable::Instance().GetAttendancePackageDatas(type).size(); // one for each day
    return end.addDays(-static_cast<double>(gifts)).month() != end.month();
}

std::string whyNotOffered(const CProductData& product) {
    const bool isBlockedNow = isBlocked(product.productType);
    if (isBlockedNow && purchaseCount(product.productType) == 0 && followsAnother(product.productType))
        return "Text_CantBuyPackageSequential";
    if (isBlockedNow && waitsForLastGift(product.productType)) return "Text_CantBuyPackageGifts";
    if (isBlockedNow && product.buyLimitPeriod == 30) return "Text_CantBuyPackageMonthly";
    if (isBlockedNow && product.buyLimitPeriod == 7) return "Text_CantBuyPackageWeekly";
    if (isBlockedNow && product.buyLimitPeriod == 1) return "Text_CantBuyPackageDaily";
    const int level = user().userinfo->level;
    if (level < product.buyLevel) return localized("Text_CrystalShop_BuyLevelLimit", product.buyLevel);
    if (product.buyLimitLevel >= 1 && level > product.buyLimitLevel)
        return localized("Text_CantBuyPackageOutgrown", product.buyLimitLevel);
    if (isBlockedNow && !product.buyLimitGroup.empty()) return "Text_CantBuyPackage" + product.buyLimitGroup;
    return {};
}

bool needsHeroPlace(PRODUCT_TYPE type) { return givenAtOnce(type) == REWARD_TYPE::HERO; }

std::string whyNotBuy(const CProductData& product) {
    const auto& player = user();
    const PRODUCT_TYPE type = product.productType;
    std::string why = whyNotCarry(player, givenAtOnce(type), product.GiveValue);
    if (!why.empty()) return why;
    if (type >= FIRE_GHOSTNASSER && type <= LIGHT_GHOSTNASSER && isBlocked(type)) return "Text_CantBuyGhostNasser";
    if (player.userinfo->level < product.buyLevel) return localized("Text_CrystalShop_BuyLevelLimit", product.buyLevel);
    why = whyNotPay(player, nextPrice(product));
    return !why.empty() && product.priceType1 == PRICE_TYPE::cash ? "Text_CrystalShop_NotEnoughCrystal" : why;
}

} // namespace game
