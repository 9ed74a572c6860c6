#pragma once

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "engine/core/Component.h"

namespace game {

// Shows what a product costs next, on the PriceButton beside it: for offers outside of the shops.
class ProductPrice : public Component {
public:
    PRODUCT_TYPE product = PRODUCT_TYPE::NONE;

    void onEnabled() override;
};

} // namespace game
