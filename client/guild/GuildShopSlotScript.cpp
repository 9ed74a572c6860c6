/*
 * Draws one product of the guild's shop as a row and holds the rules that the row shares with the
 * purchase popup: price, name, icon and needed room. Price and name depend on how often the player
 * has bought the product, so they are worked out anew at each use instead of being stored. A press
 * on the row asks whyNotBuyFromGuild() first and opens the popup only if there is no reason
 * against it; the popup then reads productData from the slot.
 */
#include "client/guild/GuildShopSlotScript.h"

#include "client/data/Currency.h"
#include "client/data/Shop.h"
#include "client/data/UtilRewards.h"
#include "client/guild/GuildShopBuyPopupScript.h"
#include "client/model/UserDataManager.h"
#include "client/records/UserInfo.h"
#include "client/shop/ProductRules.h"
#include "client/ui/MessageBox.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/PriceButton.h"
#include "engine/widgets/Set.h"

namespace game {

using enum PRODUCT_TYPE;

// ---- Rules ----

GuildGoods roomFor(PRODUCT_TYPE type) {
    // Types that are not listed need no room. A new product that gives a hero or an item has to be
    // added here, or the popup would let it through with a full inventory.
    switch (type) {
        case GUILD_SKILLMON_1:
        case GUILD_FIRE_GHOSTNASSER:
        case GUILD_WATER_GHOSTNASSER:
        case GUILD_FOREST_GHOSTNASSER:
        case GUILD_DARK_GHOSTNASSER:
        case GUILD_LIGHT_GHOSTNASSER:
        case GUILD_HERO_SCOLL:
        case GUILD_HERO_DORNA: return GuildGoods::Hero;
        case GUILD_ITEM00: return GuildGoods::Item;
        default: return GuildGoods::Other;
    }
}

int guildPrice(const CProductData& product) { return product.GetBuyPrice1(purchaseCount(product.productType)); }

std::string whyNotBuyFromGuild(const CProductData& product) {
    // The points are tested before the limit, so a player who fails both is told about the points.
    // Having exactly the price is enough: 500 points pass for a price of 500.
    if (user().userinfo->guildPoint < guildPrice(product)) return "Text_Guild_Point_Enough";
    if (isBlocked(product.productType)) {
        if (product.buyLimitPeriod == 30) return "Text_CantBuyPackageMonthly";
        if (product.buyLimitPeriod == 7) return "Text_CantBuyPackageWeekly";
    }
    return {}; // limits of other periods are checked by the server
}

// Some names contain how often the player has bought the product.
std::string guildProductName(const CProductData& product) {
    return localized(product.TextKey("_Name"), purchaseCount(product.productType));
}

void showGuildProduct(const Ref<Sprite>& icon, const CProductData& product) {
    setSprite(icon, UtilFunctions::GetRewardSpriteName(product.productType, "RewardIcon_Atlas").value_or(""));
}

// ---- The product's slot ----

void GuildShopSlotScript::Initialize(const Row<CProductData>& product) {
    productData = product;
    setText(titleLabel, guildProductName(*product));
    setText(bottomInfoLabel, localized(product->TextKey("_GiveValueText")));
    showGuildProduct(iconSprite, *product);
    // Read once, so that the number on the button and the comparison with the player's points use
    // the same price.
    const int price = guildPrice(*product);
    if (PriceLabel)
        PriceLabel->show(Currency::of(REWARD_TYPE::GUILD_POINT)->sprite, price, price <= user().userinfo->guildPoint);
}

void GuildShopSlotScript::OnBuy() {
    // Presses are ignored while the popup is shown, since Initialize() would replace its product,
    // perhaps in the middle of a purchase.
    if (!buyPopup || buyPopup->object().isShown() || !productData) return;
    if (const std::string why = whyNotBuyFromGuild(*productData); !why.empty()) {
        MessageBox::Tell(why);
        return;
    }
    buyPopup->object().show();
    buyPopup->Initialize(*this);
}

REGISTER(GuildShopSlotScript, Component) {
    FIELDS(titleLabel, bottomInfoLabel, PriceLabel, iconSprite, buyPopup);
    OPERATIONS(OnBuy);
}

} // namespace game
