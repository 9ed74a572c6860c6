#pragma once

#include "client/Game.h"
#include "client/data/Shop.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
class PriceButton;
class Sprite;
} // namespace engine

namespace game {

// A package in an offer. Its button calls PackagePurchaseScript::OnBuy.
class PackageProductSlot : public Component {
public:
    // Set by the template.
    Ref<Label> productName, content;
    Ref<Sprite> icon;
    Ref<PriceButton> price;

    void Initialize(const CProductData& product);

    CProductData productData;
};

} // namespace game
