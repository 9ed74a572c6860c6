#pragma once

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/core/Component.h"

namespace game {

// Shows the present price of a product on the PriceButton of the same object. For offers outside of the shops.
class ProductPrice : public Component {
public:
    PRODUCT_TYPE product = PRODUCT_TYPE::NONE;

    void onEnabled() override;
};

} // namespace game
