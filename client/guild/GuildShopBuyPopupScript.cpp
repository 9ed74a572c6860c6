/*
 * Fills a purchase dialog from the shop slot that opened it and runs the purchase as a coroutine.
 * Initialize() stores the slot's product and has to run before OnBuy(), which does nothing without
 * one. ProcessBuy() checks the free room, then the player's level, and only then sends the
 * purchase, so nothing is requested while one of these conditions fails. isBuying covers the whole
 * coroutine, message boxes included, so a second press starts nothing.
 */
#include "client/guild/GuildShopBuyPopupScript.h"

#include "client/data/Currency.h"
#include "client/data/Shop.h"
#include "client/guild/GuildShopScript.h"
#include "client/guild/GuildShopSlotScript.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/Money.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ShopRequests.h"
#include "client/records/UserInfo.h"
#include "client/ui/MakeRoom.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/PriceButton.h"
#include "engine/widgets/Set.h"

namespace game {

void GuildShopBuyPopupScript::Initialize(GuildShopSlotScript& slot) {
    productData = slot.productData;
    if (!guildShopScript) guildShopScript = object().above<GuildShopScript>();
    setText(title, guildProductName(*productData));
    setText(content, localized(productData->TextKey("_Content")));
    showGuildProduct(productIcon, *productData);
    if (buyButton) buyButton->show(Currency::of(REWARD_TYPE::GUILD_POINT)->sprite, guildPrice(*productData));
}

void GuildShopBuyPopupScript::OnClose() { object().hide(); }

void GuildShopBuyPopupScript::OnBuy() {
    if (!isBuying && productData) start(ProcessBuy(productData));
}

// Returns whether the player has room for the product. If not, offers to open the full inventory.
Task<bool> GuildShopBuyPopupScript::HasRoom(Row<CProductData> product) {
    const GuildGoods goods = roomFor(product->productType);
    // goods has a single value, so at most one of the two conditions holds. Goods of the kind
    // Other end at NONE and pass.
    const SLOT_TYPE full = goods == GuildGoods::Hero && user().HasHeroFull()   ? SLOT_TYPE::HERO
                           : goods == GuildGoods::Item && user().HasItemFull() ? SLOT_TYPE::ITEM
                                                                               : SLOT_TYPE::NONE;
    if (full == SLOT_TYPE::NONE) co_return true;
    if (co_await wantsToMakeRoom(full)) {
        UISoundManager::PlaySound(UISoundManager::UISOUNDKEY::UI_ShopUIOnOff);
        OnClose();
        // The lobby opens the inventory named by full. The result is still false, so the player
        // has to begin the purchase again after making room.
        TellLobby("CloseGuildShopToInventroy", full);
    }
    co_return false;
}

// The row is passed by value, so the purchase keeps its product even if Initialize() puts another
// one into productData meanwhile.
Task<> GuildShopBuyPopupScript::ProcessBuy(Row<CProductData> product) {
    const During buying(isBuying);
    if (!co_await HasRoom(product)) co_return;
    if (user().userinfo->level < product->buyLevel) {
        co_await MessageBox::Tell(localized("Text_CrystalShop_BuyLevelLimit", product->buyLevel), "Text_OK");
        co_return;
    }
    bool isBought = false;
    {
        const BusySign busy;
        isBought = co_await user().shop().BuyResource(product->productType);
        // Called even after a failure, since it also updates the purchase limits.
        co_await afterPurchase(user());
    }
    // Redraws the rows after a failure too, since their prices and names depend on the purchase
    // counts that were just updated.
    if (guildShopScript) guildShopScript->ShowProducts();
    co_await MessageBox::Tell(isBought ? "Text_CrystalShop_BuySuccessToMail" : "Text_CrystalShop_BuyFail", "Text_OK",
                              10001);
    // After a failure the popup stays open with the same product, and the player can try again.
    if (isBought) OnClose();
}

REGISTER(GuildShopBuyPopupScript, Component) {
    FIELDS(title, content, productIcon, buyButton, guildShopScript);
    OPERATIONS(OnBuy, OnClose);
}

} // namespace game
