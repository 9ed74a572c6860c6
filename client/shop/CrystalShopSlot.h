#pragma once

#include "client/Game.h"
#include "client/data/Row.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class PriceButton;
class Sprite;
} // namespace engine

namespace game {

class CrystalShopBuyPopup;
struct CProductData;

class CrystalShopSlot : public Component {
public:
    // Set by the template; each may be missing.
    Ref<Label> productName;
    Ref<Sprite> productIcon;
    Ref<PriceButton> price; // shows the price; a press opens the pop-up that buys the product
    Ref<Object> saleContainer;
    Ref<Label> saleValue;
    Ref<Label> bottomInfoLabel; // what the player gets
    Ref<Object> crystalBottomContainer;
    Ref<Label> crystalBonusLabel;
    Ref<Label> packageTitleLabel;
    Ref<Object> crystal2XContainer; // shown before the first purchase, which brings twice as many crystals
    Ref<Object> purchaseButton, growthDisableButton;
    // Shown for monthly packages, before and after the purchase. MONTHLYKEY uses purchaseBefore15Obj instead of
    // purchaseBeforeObj.
    Ref<Object> purchaseBeforeObj, purchaseBefore15Obj, purchaseAfterObj;
    Ref<Label> monthlyRemainLabel;
    Ref<Object> monthlyReceiveButton, monthlyDisableButton;
    Ref<CrystalShopBuyPopup> crystalShopBuyPopup;

    void Initialize(const Row<CProductData>& data);
    void OnBuy(); // opens the pop-up, which sells the product
    void OnReceiveFixedMonthly();

    Row<CProductData> productData;

private:
    void SetTypeContainer();
    void ShowPackage();
    bool ShowMonthly(); // returns whether the player's package is still running
    Task<> ReceiveMonthly();
    bool isReceiving = false;
};

} // namespace game
