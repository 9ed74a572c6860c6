/*
 * Lists the guild's products in a grid and shows the guild points in the top bar for as long as
 * the shop is visible. Refresh() builds the rows from the data table, while ShowProducts() redraws
 * the rows that exist, which is enough after a purchase or on a new day. onFrame() watches for the
 * change of day and starts the reload of the purchase limits.
 */
#include "client/guild/GuildShopScript.h"

#include "client/data/GameDataTable.h"
#include "client/data/Shop.h"
#include "client/guild/GuildShopBuyPopupScript.h"
#include "client/guild/GuildShopSlotScript.h"
#include "client/lobby/MyInfoScript.h"
#include "client/lobby/WorldMapScript.h"
#include "client/model/requests/ShopRequests.h"
#include "client/ui/UILoadManager.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Set.h"

namespace game {

void GuildShopScript::Initialize() {
    setShown(buyPopup, false);
    Refresh();
}

// The bars at the top change when the shop is shown or hidden, and not in Initialize and OnClose, since some screens
// hide the shop without closing it.
void GuildShopScript::onEnabled() {
    setShown(hubHead, false);
    ShowGuildPoints(true);
}
void GuildShopScript::onDisabled() {
    setShown(hubHead, true);
    ShowGuildPoints(false);
}

void GuildShopScript::Refresh() {
    auto products = GameDataTable::Instance().GetProductDatas(SHOP_TYPE::GUILD);
    // Only this local list is filtered; products with a visibleType of zero stay in the table.
    std::erase_if(products, [](auto& product) { return !product->visibleType; });
    if (grid) grid->show<GuildShopSlotScript>(products);
}
void GuildShopScript::ShowProducts() {
    if (grid) grid->refresh();
}

void GuildShopScript::onFrame() {
    if (day.HasChanged()) start(BeginDay());
}
Task<> GuildShopScript::BeginDay() {
    // The redraw waits for the reply, otherwise the rows would still be drawn from the former
    // day's counts.
    co_await user().shop().GetLimitedGoodsInfo();
    ShowProducts();
}

void GuildShopScript::Clear() {
    if (grid) grid->setCount(0);
}

void GuildShopScript::ShowGuildPoints(bool on) {
    // The lobby's bar is looked up once and then kept. Without a lobby nothing happens, and the
    // next call searches again.
    if (!myTopInfoScript)
        if (WorldMapScript* lobby = UtilFunctions::GetWorldMapScript()) myTopInfoScript = lobby->GetMyInfo();
    if (myTopInfoScript) myTopInfoScript->ToggleGuildPointCost(on);
}

void GuildShopScript::OnClose() {
    Clear();
    UILoadManager::Instance().Close(object());
}

REGISTER(GuildShopScript, Component) {
    FIELDS(grid, buyPopup, hubHead, myTopInfoScript);
    OPERATIONS(Initialize, OnClose, OnTopAgain);
}

} // namespace game
