#include "client/heroes/LockSlotScript.h"

#include "client/data/GameDataTable.h"
#include "client/data/Shop.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroInventoryView.h"
#include "client/heroes/SlotExtendPopupScript.h"
#include "client/model/LobbyMenu.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ShopRequests.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "engine/base/Log.h"
#include "engine/core/Object.h"

namespace game {

void LockSlotScript::Initialize() {
    if (!Inventory) Inventory = object().above<HeroInventoryDoc>();
    for (Object* screen = object().parent(); screen && !WorldInventory; screen = screen->parent())
        if (screen->below<SlotExtendPopupScript>(Hidden::Include)) WorldInventory = *screen;
}

void LockSlotScript::OnBuy() {
    if (LobbyMenu::bVisitOtherUserMode) return;
    const UserInfo& self = *user().userinfo;
    auto row = GameDataTable::Instance().GetSlotDatas(type, self.heroSlotBuyCount + 1);
    if (!row) return log::info("SlotsData null"); // the player has bought all slots
    auto* popup = WorldInventory ? WorldInventory->below<SlotExtendPopupScript>(Hidden::Include) : nullptr;
    if (!popup) return log::error("SlotExpendPopup Script null");
    if (row->sellType == SlotsData::SELL_TYPE::NONE) return;
    popup->Initialize(SlotExtendPopupScript::POPUP_TYPE::QUESTION, row->sellType == SlotsData::SELL_TYPE::CASH,
                      row->SellPrice, self.HERO_SLOTS(), row->OpenSlots);
    // The pop-up runs the task: the list may hide this button, which would stop the button's tasks.
    popup->start(ProcessBuy(*popup, row));
}

// Buys the slots when the player has agreed. Ends when the pop-up is hidden.
Task<> LockSlotScript::ProcessBuy(Ref<SlotExtendPopupScript> popup, Row<SlotsData> row) {
    co_await until([popup] { return popup->state == SlotExtendPopupScript::POPUP_STATE::Ok; });
    auto& player = user();
    const bool isCash = row->sellType == SlotsData::SELL_TYPE::CASH;
    const int current = player.userinfo->HERO_SLOTS();
    if ((isCash ? player.userinfo->cash : player.userinfo->gold) < row->SellPrice) {
        co_await MessageBox::Tell(isCash ? "Text_Store_NotEnoughCASH" : "Text_Store_NotEnoughGOLD");
        popup->PressCancel();
        co_return;
    }
    const FailureNotice failure;
    if (!co_await player.shop().BuySlots(type)) {
        log::info("Slot Buy fail!!!");
        co_await failure.Tell("Text_NotBought");
        popup->PressCancel();
        co_return;
    }
    if (Inventory && Inventory->view) Inventory->view->RefreshEmptyLockSlot();
    if (WorldInventory) WorldInventory->send("RefreshHeroAmount");
    popup->Initialize(SlotExtendPopupScript::POPUP_TYPE::COMPLETE, isCash, row->SellPrice, current, row->OpenSlots);
}

REGISTER(LockSlotScript, Component) {
    FIELDS(Inventory, WorldInventory, type);
    OPERATIONS(Initialize, OnBuy);
}

} // namespace game
