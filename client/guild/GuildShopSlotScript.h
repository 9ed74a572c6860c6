#pragma once

#include <string>

#include "client/data/Enumerations.h"
#include "client/data/Row.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class PriceButton;
class Sprite;
} // namespace engine

namespace game {

class GuildShopBuyPopupScript;
struct CProductData;

class GuildShopSlotScript : public Component {
public:
    Ref<Label> titleLabel, bottomInfoLabel;
    Ref<PriceButton> PriceLabel;
    Ref<Sprite> iconSprite;
    Ref<GuildShopBuyPopupScript> buyPopup;

    void Initialize(const Row<CProductData>& product);
    void OnBuy();

    Row<CProductData> productData;
};

// ---- Rules of the guild's shop ----

enum class GuildGoods { Other, Hero, Item }; // what the player needs a free slot for; Other: no slot needed
GuildGoods roomFor(PRODUCT_TYPE type);
int guildPrice(const CProductData& product); // guild points; some prices rise with each purchase
std::string whyNotBuyFromGuild(const CProductData& product); // a localisation key; empty: the player can buy it
std::string guildProductName(const CProductData& product);
void showGuildProduct(const Ref<Sprite>& icon, const CProductData& product);

} // namespace game
