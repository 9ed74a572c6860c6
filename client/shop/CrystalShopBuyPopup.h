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

class CrystalShopSlot;
class InputBoxScript;
struct CProductData;

// A pop-up that describes a product and buys it.
class CrystalShopBuyPopup : public Component {
public:
    // Set by the template.
    Ref<Label> title, content;
    Ref<Sprite> productIcon;
    Ref<PriceButton> price;
    Ref<InputBoxScript> inputBoxScript; // input of the new name, if the product is a change of name

    void Initialize(CrystalShopSlot* slot);
    void OnBuy();
    void OnClose();

    Row<CProductData> productData;
    Ref<CrystalShopSlot> productSlot;

private:
    Task<> ProcessBuy(PRODUCT_TYPE type);
    // Returns whether the purchase succeeded. No value: the player has cancelled, or his new name is invalid.
    Task<std::optional<bool>> SendPurchase(PRODUCT_TYPE type);
    Task<std::optional<bool>> ChangeNickname();
    bool isBuying = false;
};

} // namespace game
