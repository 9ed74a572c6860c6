#pragma once

#include "client/Game.h"
#include "client/data/Enumerations.h"
#include "client/data/Row.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class PriceButton;
class Sprite;
} // namespace engine

namespace game {

class SoulStoneShopScript;
struct CProductData;

// A pop-up that asks before soul stones are spent.
class SoulStoneShopBuyPopUp : public Component {
public:
    // Set by the template.
    Ref<Label> ProductName;
    Ref<Sprite> ProductImage;
    Ref<Label> ProductDesc;
    Ref<PriceButton> buyButton;
    Ref<SoulStoneShopScript> ShopScript;

    void Initialize(const Row<CProductData>& product);
    void OnBuy();
    void OnCancel();

    Row<CProductData> productData;

private:
    Task<> BuyProcess();
    Task<> Invite(PRODUCT_TYPE letter);
    bool isBuying = false;
};

} // namespace game
