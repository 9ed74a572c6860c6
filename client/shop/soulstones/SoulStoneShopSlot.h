#pragma once

#include "client/Game.h"
#include "client/data/Row.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class Sprite;
} // namespace engine

namespace game {

class SoulStoneGachaInfoPopUp;
class SoulStoneShopBuyPopUp;
class SoulStoneShopScript;
struct CProductData;

// A product whose price is in soul stones.
class SoulStoneShopSlot : public Component {
public:
    // Set by the template.
    Ref<Label> ProductName;
    Ref<Sprite> ProductImage;
    Ref<Label> ProductDesc;
    Ref<Object> FireStonePriceIcon, WaterStonePriceIcon, ForestStonePriceIcon, LightStonePriceIcon, DarkStonePriceIcon,
        AllStonePriceIcon;
    Ref<Label> Price, DisabledPrice;
    Ref<Object> DisabledBuyButton; // replaces the buy button if the product is not sold this week
    Ref<Object> GachaInfoButton;
    Ref<SoulStoneShopBuyPopUp> BuyPopUp;
    Ref<SoulStoneGachaInfoPopUp> GachaInfoPopUp;
    Ref<SoulStoneShopScript> ShopScript;

    void Initialize(const Row<CProductData>& data);
    void OnTopAgain() { Initialize(productData); }
    void OnBuy();
    void OnDisabledBuy() {}
    void OnGachaInfo();

    static void ProductNameInit(const CProductData& product, const Ref<Label>& label);
    static void ProductImageSpriteInit(const CProductData& product, const Ref<Sprite>& sprite);

    Row<CProductData> productData;

private:
    void ProductGiveTextInit();
    Task<> BuyProcess();
};

} // namespace game
