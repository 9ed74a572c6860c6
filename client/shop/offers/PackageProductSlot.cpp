#include "client/shop/offers/PackageProductSlot.h"

#include "client/model/UserDataManager.h"
#include "client/shop/ProductRules.h"
#include "client/shop/ProductText.h"
#include "client/ui/ShowPrice.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/PriceButton.h"
#include "engine/widgets/Set.h"

namespace game {

void PackageProductSlot::Initialize(const CProductData& product) {
    productData = product;
    setText(productName, productText(product, "_Name"));
    setText(content, productText(product, "_Content"));
    setSprite(icon, productIcon(product));
    showPrice(price, nextPrice(product));
}

REGISTER(PackageProductSlot, Component) { FIELDS(productName, content, icon, price); }

} // namespace game
