/*
 * Fills one slot of the soul stone shop with a product's name, picture, price and note, and leads
 * the player from the buy button to the purchase popup. Initialize keeps the product in
 * productData, on which the other methods rely, so it has to run first. Letters that summon a hero
 * of one element are on sale only while SoulStoneShopProperty names that element. The slot shows
 * this when it is filled, and BuyProcess checks it again on a press, because the user's data may
 * have changed in between.
 */
#include "client/shop/soulstones/SoulStoneShopSlot.h"

#include "client/data/Shop.h"
#include "client/data/UtilTexts.h"
#include "client/model/LobbyMenu.h"
#include "client/model/UserDataManager.h"
#include "client/shop/ProductRules.h"
#include "client/shop/ProductText.h"
#include "client/shop/soulstones/SoulStoneGachaInfoPopUp.h"
#include "client/shop/soulstones/SoulStoneShopBuyPopUp.h"
#include "client/shop/soulstones/SoulStoneShopScript.h"
#include "client/ui/MessageBox.h"
#include "engine/core/Template.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

using enum PRODUCT_TYPE;

// Products that are no letters have element 0 and pass in any week.
static bool hasItsWeek(PRODUCT_TYPE product) {
    const int element = elementOfLetter(product);
    return element == 0 || element == user().SoulStoneShopProperty();
}

void SoulStoneShopSlot::ProductNameInit(const CProductData& product, const Ref<Label>& label) {
    setText(label, productText(product, "_Name"));
}
void SoulStoneShopSlot::ProductImageSpriteInit(const CProductData& product, const Ref<Sprite>& sprite) {
    setSprite(sprite, productIcon(product));
}

// OnTopAgain passes productData itself, so data may refer to the member that is assigned here. The
// assignment comes first because ProductGiveTextInit reads the member, not the parameter.
void SoulStoneShopSlot::Initialize(const Row<CProductData>& data) {
    productData = data;
    ProductNameInit(*data, ProductName);
    ProductImageSpriteInit(*data, ProductImage);
    ProductGiveTextInit();
    const std::pair<PRICE_TYPE, const Ref<Object>*> icons[] = {{PRICE_TYPE::fire_soulstone, &FireStonePriceIcon},
                                                               {PRICE_TYPE::water_soulstone, &WaterStonePriceIcon},
                                                               {PRICE_TYPE::forest_soulstone, &ForestStonePriceIcon},
                                                               {PRICE_TYPE::light_soulstone, &LightStonePriceIcon},
                                                               {PRICE_TYPE::dark_soulstone, &DarkStonePriceIcon},
                                                               {PRICE_TYPE::all_soulstone, &AllStonePriceIcon}};
    // Shows the icon whose type equals priceType1 and hides the others, which may still be visible
    // from an earlier product. With a price type outside this table, no icon is shown.
    for (auto& [type, icon] : icons) setShown(*icon, type == data->priceType1);
    const std::string price = UtilFunctions::GetMoneyUnit(data->GetBuyPrice1(purchaseCount(data->productType)));
    setText(Price, price);
    setColor(Price, themeColor(canPay(user(), nextPrice(*data)) ? "cream" : "loss"));
    setText(DisabledPrice, price);
    setShown(GachaInfoButton, elementOfLetter(data->productType) != 0);
    setShown(DisabledBuyButton, !hasItsWeek(data->productType));
}

// Leaves the text empty for a letter that is on sale now, and then hides the label.
void SoulStoneShopSlot::ProductGiveTextInit() {
    std::string text;
    if (const int element = elementOfLetter(productData->productType); element == 0) {
        text = productText(*productData, "_GiveValueText");
    } else if (!hasItsWeek(productData->productType)) {
        // The elements take turns in a circle of five, so a difference below zero wraps round.
        // With element 4 on sale, letter 5 comes in 5 - 4 = 1 week and letter 1 in 1 - 4 + 5 = 2
        // weeks. Zero cannot occur here, since hasItsWeek was false.
        const int weeks = element - user().SoulStoneShopProperty();
        text = localized("Text_SoulStoneShop_CanBuyAfterNWeeks", weeks > 0 ? weeks : weeks + 5);
    }
    setShown(ProductDesc, !text.empty());
    setText(ProductDesc, text);
}

void SoulStoneShopSlot::OnBuy() {
    if (!LobbyMenu::bVisitOtherUserMode) start(BuyProcess());
}

Task<> SoulStoneShopSlot::BuyProcess() {
    const PRODUCT_TYPE type = productData->productType;
    const bool isHelper = type == SOULSTONE_BLACKSKILLMON || type == SOULSTONE_SKILLMON;
    if (isHelper && isBlocked(type)) {
        co_await MessageBox::Tell("Text_CantBuyPackageWeekly");
        co_return;
    }
    const bool isHero = isHelper || elementOfLetter(type) != 0;
    // The week is tested before the space for heroes, so a player with a full hero list is not
    // told to make room for a letter that he cannot buy now.
    const char* why = !hasItsWeek(type)                ? "Text_SoulStoneShop_WeekChange"
                      : isHero && user().HasHeroFull() ? "Text_SlotInsufficiency_Hero"
                                                       : nullptr;
    if (why) {
        co_await MessageBox::Tell(why);
        // Loads the shop again after the message, so that the slots match the state that refused
        // the purchase.
        if (ShopScript) ShopScript->Initialize();
        co_return;
    }
    setShown(BuyPopUp, true);
    with(BuyPopUp, [&](SoulStoneShopBuyPopUp& popup) { popup.Initialize(productData); });
}

void SoulStoneShopSlot::OnGachaInfo() {
    with(GachaInfoPopUp, [&](SoulStoneGachaInfoPopUp& popup) { popup.Initialize(productData->productType); });
}

REGISTER(SoulStoneShopSlot, Component) {
    FIELDS(ProductName, ProductImage, ProductDesc, FireStonePriceIcon, WaterStonePriceIcon, ForestStonePriceIcon,
           LightStonePriceIcon, DarkStonePriceIcon, AllStonePriceIcon, Price, DisabledPrice, DisabledBuyButton,
           GachaInfoButton, BuyPopUp, GachaInfoPopUp, ShopScript);
    OPERATIONS(OnTopAgain, OnBuy, OnDisabledBuy, OnGachaInfo);
}

} // namespace game
