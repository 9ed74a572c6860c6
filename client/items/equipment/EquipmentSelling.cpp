// The part of HeroEquipmentScript for selling, locking and sorting.
#include <algorithm>

#include "client/data/NameList.h"
#include "client/items/GrinderSlot.h"
#include "client/items/ItemSlot.h"
#include "client/items/LockCaption.h"
#include "client/items/equipment/GrinderScript.h"
#include "client/items/equipment/HeroEquipmentScript.h"
#include "client/items/equipment/HeroItemFusionScript.h"
#include "client/items/equipment/HeroItemSellScript.h"
#include "client/model/Belongings.h"
#include "client/model/LobbyMenu.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ItemRequests.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"
#include "client/ui/WarningPopupScript.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/Object.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

void HeroEquipmentScript::RefreshList(bool ScorllViewFix) {
    if (IsInGrinders()) RefreshGrinder(currentGrinderSet, ScorllViewFix);
    else if (bFusionMode) RefreshItem(ITEM_TYPE::NONE, ITEM_SET::NONE, ScorllViewFix);
    else RefreshItem(currentItemType, currentItemSet, ScorllViewFix);
}

// ---- Selling ----

void HeroEquipmentScript::PressSaleSaleOnBtn() {
    if (LobbyMenu::bVisitOtherUserMode) return;
    if (bItemSaleMode) return PressSaleSaleOffBtn(); // a second touch ends the sale
    if (bFusionMode) OnCloseFusionInfo();
    if (grinderScript && grinderScript->object().isShown()) grinderScript->OnClose();
    bItemSaleMode = true;
    selectedSellItemIDs.clear();
    selectedSellGrinderIDs.clear();
    setShown(currentItemSlot, false);
    setShown(CurrentGrinderSlot, false);
    setShown(SeletSaleBtnOn, false);
    setShown(SeletSaleBtnOff, true);
    setShown(heroItemSellScript, true);
    RefreshList(true);
    if (IsInGrinders()) ShowGrinderSale();
    else ShowSale();
}

void HeroEquipmentScript::PressSaleSaleOffBtn() {
    const bool wasOn = std::exchange(bItemSaleMode, false);
    setShown(SeletSaleBtnOn, true);
    setShown(SeletSaleBtnOff, false);
    selectedSellItemIDs.clear();
    selectedSellGrinderIDs.clear();
    setShown(heroItemSellScript, false);
    if (wasOn) RefreshList(true);
}

// Marks the chosen items in the list, and shows the last of them in the sale panel, with the price of all.
void HeroEquipmentScript::ShowSale() {
    OnRefreshItems();
    int sum = 0;
    for (int64_t id : selectedSellItemIDs) sum += ownItem(id) ? ownItem(id)->SELL_PRICE() : 0;
    const auto last = selectedSellItemIDs.empty() ? nullptr : ownItem(selectedSellItemIDs.back());
    if (heroItemSellScript) heroItemSellScript->Initialize(last, sum, static_cast<int>(selectedSellItemIDs.size()));
}

void HeroEquipmentScript::ItemSellInfoExit() {
    if (selectedSellItemIDs.size() < 2) return PressSaleSaleOffBtn();
    selectedSellItemIDs.pop_back(); // the item that the sale panel shows
    ShowSale();
}

static bool isPrecious(const NewItemInformation& item) { return item.star_rate > 3 || item.LEVEL() > 4; }
std::string HeroEquipmentScript::SellItemCheck() const {
    std::vector<std::string> names;
    for (int64_t id : bItemSaleMode ? selectedSellItemIDs : std::vector{selectedItemUID})
        if (const auto item = ownItem(id); item && isPrecious(*item)) names.push_back(item->ITEM_NAME());
    return nameList(names);
}

// Asks the player whether to sell, and returns his answer. If firstWarning isn't empty, he has to confirm this warning
// first.
Task<bool> HeroEquipmentScript::MaySell(std::string firstWarning, std::string question, std::string title) {
    if (!SaleWarningPopupScript) {
        log::error("SaleWarningPopupScript null");
        co_return false;
    }
    using enum WarningPopupScript::POPUP_STATE;
    const Ref<WarningPopupScript> popup = SaleWarningPopupScript;
    auto hasAnswered = [popup] { return !popup || popup->state != Wait; };
    if (!firstWarning.empty()) {
        popup->Initialize(firstWarning, 0, title);
        co_await until(hasAnswered);
        if (popup->state != Ok) co_return false;
    }
    popup->Initialize(question, 0, title);
    co_await until(hasAnswered);
    co_return popup->state == Ok;
}

void HeroEquipmentScript::SellConfirm() { start(SellProcess()); }

Task<> HeroEquipmentScript::SellProcess() {
    if (isSelling || LobbyMenu::bVisitOtherUserMode) co_return;
    const During selling(isSelling);
    const std::vector<int64_t> ids = bItemSaleMode ? selectedSellItemIDs : std::vector{selectedItemUID};
    int price = 0;
    for (int64_t id : ids) {
        const auto item = ownItem(id);
        if (!item) co_return;
        if (item->is_lock || item->equip_char_id != 0) {
            co_await MessageBox::Tell(item->is_lock ? "Text_Inventory_ItemisLocked" : "Text_FreeTheEquipment",
                                      "Text_OK");
            co_return;
        }
        price += item->SELL_PRICE();
    }
    if (ids.empty()) co_return;
    const std::string precious = SellItemCheck();
    if (!co_await MaySell(precious.empty() ? "" : localized("Text_Itme_Sell_Warning_0", precious),
                          localized("Text_Itme_Sell_Warning_1", price, ids.size()), ""))
        co_return;
    {
        BusySign busy;
        co_await user().items().SellItem(ids);
    }
    if (ownItem(ids.front())) co_return RefreshList(true); // the sale was refused: the items stay chosen
    if (bItemSaleMode) co_return PressSaleSaleOffBtn();
    selectedItemUID = 0;
    setShown(currentItemSlot, false);
    RefreshList(true);
    ShowStats(nullptr);
}

// ---- Locks ----

void HeroEquipmentScript::SetItemLock(bool bActive, bool isMaxLevel) {
    setShown(sellDisable, bActive);
    setShown(optionChangeDisable, bActive || !isMaxLevel);
    setShown(selectLocked, bActive);
    setShown(selectUnlocked, !bActive);
    showLockCaption(SelectedItemLockButtonLabel, bActive);
}

void HeroEquipmentScript::SetUsingItemLock(ItemSlot* itemSlot) {
    const auto item = ownItem(itemSlot->UID);
    if (!item) return;
    setShown(optionChangeDisableForEquipped, item->is_lock || item->LEVEL() != item->MAX_LEVEL());
    setShown(usingLocked, item->is_lock);
    setShown(usingUnlocked, !item->is_lock);
    showLockCaption(usingLockCaption, item->is_lock);
}

// Updates the lock marks on all slots that show the item. Reads the player's data again, since the server may have
// refused the request to change the lock.
void HeroEquipmentScript::ShowLockOf(int64_t id) {
    const auto item = ownItem(id);
    if (!item) return;
    if (currentItemSlot && currentItemSlot->UID == id) {
        SetItemLock(item->is_lock, item->LEVEL() == item->MAX_LEVEL());
        currentItemSlot->SetItemLock(item->is_lock);
    }
    if (equipItemSlot && equipItemSlot->UID == id) {
        equipItemSlot->SetItemLock(item->is_lock);
        SetUsingItemLock(equipItemSlot.get());
    }
    if (ItemSlot* worn = FindEquipSlot(id)) worn->SetItemLock(item->is_lock);
    if (itemInventory) itemInventory->Refresh();
}

void HeroEquipmentScript::OnItemLock() { start(LockProcess(selectedItemUID)); }
void HeroEquipmentScript::OnUsingItemLock() {
    if (equipItemSlot) start(LockProcess(equipItemSlot->UID));
}

Task<> HeroEquipmentScript::LockProcess(int64_t id) {
    const auto item = ownItem(id);
    if (isLocking || !item || LobbyMenu::bVisitOtherUserMode) co_return;
    const During locking(isLocking);
    const bool wanted = !item->is_lock;
    if (!wanted && !co_await MessageBox::Confirm("Text_Inventory_ItemLock", "Text_OK", "Text_Cancel")) co_return;
    co_await user().items().LockItem(id, wanted);
    ShowLockOf(id);
}

// ---- Sorting ----

void HeroEquipmentScript::ShowSortMenu() {
    if (const auto& menu = IsInGrinders() ? sortMenu_Grinder : sortMenu) menu->show(!menu->isShown());
}
void HeroEquipmentScript::ShowSortLabel(const std::string& sortName) {
    setText(sortMenuLabel, localized("Text_ItemSort_" + sortName + "_UP"));
}

void HeroEquipmentScript::SelectSortMenu(Button* button) {
    const std::string sortName = split(button->object().name(), '_').at(1);
    setShown(sortMenu, false);
    setShown(sortMenu_Grinder, false);
    PlayerPrefsScript::SetString(IsInGrinders() ? ItemOrder::grinderSort : ItemOrder::itemSort, sortName);
    RefreshList(false);
}

void HeroEquipmentScript::OnOrderSort(Toggle* toggle) {
    ItemOrder::switchDirection(ItemOrder::itemDirection);
    const bool ascends = ItemOrder::isAscending(ItemOrder::itemDirection);
    PlayerPrefsScript::SetString(ItemOrder::grinderDirection, ascends ? "ASCENDING" : "DESCENDING");
    toggle->setQuietly(!ascends);
    RefreshList(false);
}

void HeroEquipmentScript::OnRefreshItems() {
    if (!itemInventory) return;
    itemInventory->picksForUse = bFusionMode || bItemSaleMode;
    itemInventory->AllSelectMarkerDelete();
    std::vector<int64_t> marked;
    if (bFusionMode && heroItemFusionScript) marked = heroItemFusionScript->MaterialIds();
    else if (bItemSaleMode) marked = selectedSellItemIDs;
    else if (selectedItemUID) marked = {selectedItemUID};
    for (int64_t id : marked) itemInventory->SelectItem(id, true);
}
void HeroEquipmentScript::OnRefreshGrinders() {
    if (!itemInventory) return;
    itemInventory->picksForUse = bItemSaleMode || CurrentMode == MenuMode::GRINDING;
    itemInventory->AllSelectMarkerDelete();
    for (int64_t id : bItemSaleMode ? selectedSellGrinderIDs : std::vector{selectedGrinderUID})
        if (id) itemInventory->SelectGrinder(id, true);
}

} // namespace game
