#include "client/shop/ProductPrice.h"

#include "client/shop/ProductRules.h"
#include "client/ui/ShowPrice.h"
#include "engine/core/Object.h"
#include "engine/widgets/PriceButton.h"

namespace game {

void ProductPrice::onEnabled() {
    if (product != PRODUCT_TYPE::NONE) showPrice(object().component<PriceButton>(), nextPrice(product));
}

REGISTER(ProductPrice, Component) { FIELDS(product); }

} // namespace game
