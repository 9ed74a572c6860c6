#pragma once

#include <string>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Button;
class Label;
class PriceButton;
class TextureWidget;
} // namespace engine

namespace game {

class HeroSlot;
class ItemSlot;
class RuneSlot;
struct ShopItemInformation;

// A slot of the store: it holds goods, is sold out, or is still locked.
class GoodsScript : public Component {
public:
    // Set by the template.
    Ref<PriceButton> price;
    Ref<PriceButton> unlockPrice;
    Ref<Object> Lock, LockDisable, Disable, SoldOut;
    Ref<Object> SellContainer; // holds the price
    Ref<HeroSlot> heroSlot;
    Ref<ItemSlot> itemSlot;
    Ref<RuneSlot> runeSlot;
    Ref<TextureWidget> icon; // for goods that are no hero, item or rune
    Ref<Label> amount;
    Ref<Label> goodsName;
    Ref<Button> buyButton;

    void Initialize(const Shared<ShopItemInformation>& info, bool bLockDisable);

    Shared<ShopItemInformation> currentInfo;

    void onFrame() override;

private:
    void ShowLocked(bool bLockDisable);
    void ShowGoods();
    void ShowContent();
    std::string pendingIcon;
};

} // namespace game
