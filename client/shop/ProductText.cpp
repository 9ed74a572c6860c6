#include "client/shop/ProductText.h"

#include "client/data/Shop.h"
#include "client/data/UtilRewards.h"
#include "client/shop/ProductRules.h"
#include "engine/widgets/Localization.h"

namespace game {

std::string productText(const CProductData& product, const char* ending) {
    const std::string key = product.TextKey(ending);
    return Localization::has(key) ? localized(key, purchaseCount(product.productType)) : "";
}
std::string productIcon(const CProductData& product) {
    if (!product.iconName.empty()) return product.iconName;
    return UtilFunctions::GetRewardSpriteName(product.productType, "RewardIcon_Atlas").value_or("");
}

} // namespace game
