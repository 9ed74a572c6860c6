#pragma once

#include "client/data/Row.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class PriceButton;
class Sprite;
} // namespace engine

namespace game {

class GuildShopScript;
class GuildShopSlotScript;
struct CProductData;

// Asks whether the player wants to buy a product of the guild's shop, and buys it.
class GuildShopBuyPopupScript : public Component {
public:
    Ref<Label> title, content;
    Ref<Sprite> productIcon;
    Ref<PriceButton> buyButton;
    Ref<GuildShopScript> guildShopScript; // null: Initialize() finds it among the ancestors

    void Initialize(GuildShopSlotScript& slot);
    void OnBuy();
    void OnClose();

private:
    Task<> ProcessBuy(Row<CProductData> product);
    Task<bool> HasRoom(Row<CProductData> product);

    Row<CProductData> productData;
    bool isBuying = false;
};

} // namespace game
