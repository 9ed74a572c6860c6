// The part of HeroRuneScript that opens the panels for improving runes, and sells runes.
#include <algorithm>

#include "client/data/NameList.h"
#include "client/items/InventoryRuneSplitContainer.h"
#include "client/items/RuneSlot.h"
#include "client/items/runes/HeroRuneBatchSellScript.h"
#include "client/items/runes/HeroRuneFusionScript.h"
#include "client/items/runes/HeroRunePromoteScript.h"
#include "client/items/runes/HeroRuneScript.h"
#include "client/items/runes/HeroRuneSellScript.h"
#include "client/model/Belongings.h"
#include "client/model/LobbyMenu.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ItemRequests.h"
#include "client/ui/UtilPanels.h"
#include "client/ui/WarningPopupScript.h"
#include "engine/base/Log.h"
#include "engine/core/Object.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"

namespace game {

// ---- Improving ----

void HeroRuneScript::Enhance(const Ref<RuneSlot>& detail) {
    const auto rune = detail ? detail->CurrentInfo() : nullptr;
    // Leaves before anything has changed, so a refused call keeps the mode and the open details as
    // they are.
    if (!rune || !RuneFusionScript || LobbyMenu::bVisitOtherUserMode) return;
    RuneFusionScript->object().show();
    RuneFusionScript->Initialize(rune);
    // The mode changes before RefreshInventory is called, here and in the other methods that
    // switch it. Keep this order, so that no refresh runs with the old mode.
    currentMode = Mode::Enhance;
    OnEquippedRuneDetailClose();
    OnSelectedRuneDetailClose();
    ShowTypes(false);
    RefreshInventory(false);
}
void HeroRuneScript::OnEnhanceForEquipped() { Enhance(EquippedRuneDetail); }
void HeroRuneScript::OnEnhanceForSelected() { Enhance(SelectedRuneDetail); }
// Returns from Enhance to the default mode. OnMultipleSell and OnBatchSell also call it, to leave
// the mode before they open their own panel. The types come back only if no type is selected.
void HeroRuneScript::OnCloseEnhancePopUp() {
    setShown(MaterialInfo, false);
    setShown(RuneFusionScript, false);
    currentMode = Mode::Default;
    SetTargetHero();
    InitialSelectEquippedSlot();
    ShowTypes(selectedType == RUNE_TYPE::NONE);
    RefreshInventory(false);
}

// Unlike Enhance, this keeps the current mode and does not refresh the inventory.
void HeroRuneScript::Promote(const Ref<RuneSlot>& detail) {
    const auto rune = detail ? detail->CurrentInfo() : nullptr;
    if (!rune || !RunePromoteScript || LobbyMenu::bVisitOtherUserMode) return;
    RunePromoteScript->object().show();
    RunePromoteScript->Initialize(rune);
}
void HeroRuneScript::OnPromoteForEquipped() {
    // Promote reads the rune from the detail panel, so it runs before the panel is closed. The
    // panel closes even if Promote returned early.
    Promote(EquippedRuneDetail);
    OnEquippedRuneDetailClose();
}
void HeroRuneScript::OnPromoteForSelected() {
    Promote(SelectedRuneDetail);
    OnSelectedRuneDetailClose();
}

// ---- Selling ----

bool HeroRuneScript::ShowSaleWarning(const RuneInformation& rune) {
    // Either condition is enough: a MAGIC rune of level 2 gives no warning, one of level 3 does.
    return rune.grade > RUNE_GRADE::MAGIC || rune.LEVEL() > 2;
}

// Adds up the price, asks the player, sends the request and then checks the result. The ids are a
// copy, since the player can change runeIdListToSell while the task waits. Returns false if there
// is nothing to sell, the player declines or the first rune is still owned afterwards.
Task<bool> HeroRuneScript::Sell(std::vector<int64_t> ids, bool ofAllKinds) {
    using enum WarningPopupScript::POPUP_STATE;
    int price = 0;
    std::vector<std::string> precious;
    for (int64_t id : ids)
        if (const auto rune = ownRune(id)) {
            price += rune->SELL_PRICE();
            if (ShowSaleWarning(*rune)) precious.push_back(rune->RUNE_NAME());
        }
    if (!SaleWarningPopupScript) log::error("SaleWarningPopupScript null");
    // The check of the result reads ids.front(), so an empty list must end here.
    if (ids.empty() || !SaleWarningPopupScript) co_return false;
    std::vector<std::string> questions;
    if (ofAllKinds) {
        questions = {localized(precious.empty() ? "Text_Rune_Sell_All" : "Text_Rune_Sell_AllPrecious",
                               static_cast<int>(ids.size()), price)};
    } else {
        // Precious runes add a question in front of the usual one. For prices of 100, 100 and 300
        // with one precious rune, the first question gives 500 and that rune's name, the second
        // 500 and the count 3.
        if (!precious.empty()) questions.push_back(localized("Text_Rune_Sell_Warning_0", price, nameList(precious)));
        questions.push_back(localized("Text_Rune_Sell_Warning_1", price, ids.size()));
    }
    const Ref<WarningPopupScript> popup = SaleWarningPopupScript;
    // The questions come one after the other, and any answer but Ok ends the sale before a request
    // is sent.
    for (auto& question : questions) {
        popup->Initialize(question, 0, "Text_Rune_Sell_Warning_Title");
        co_await until([popup] { return !popup || popup->state != Wait; });
        if (popup->state != Ok) co_return false;
    }
    {
        BusySign busy;
        co_await user().items().SellRune(ids);
    }
    // Success is read from the player's belongings: if the first rune is still there, the sale
    // counts as failed and the caller keeps its list.
    if (ownRune(ids.front())) co_return false;
    OnSelectedRuneDetailClose(); // the rune whose details are shown may have been sold
    co_return true;
}

// Works as a switch: a second call in the sale mode closes the panel again.
void HeroRuneScript::OnMultipleSell() {
    if (LobbyMenu::bVisitOtherUserMode) return;
    if (currentMode == Mode::Sell) return OnCloseSellPopUp();
    if (currentMode == Mode::Enhance) OnCloseEnhancePopUp();
    runeIdListToSell.clear();
    OnSelectedRuneDetailClose();
    setShown(RuneSellScript, true);
    currentMode = Mode::Sell;
    RefreshInventory(false);
    // The list is empty here, so this clears what the panel showed at the last sale.
    ShowSale();
}

// Adds the rune to the list, or removes it if it was already picked. Removing keeps the order of
// the others, which ShowSale needs to find the last pick: after picking A, B and C, removing C
// shows B again.
void HeroRuneScript::OnSaleRune(RuneSlot& slot) {
    const int64_t id = slot.UID;
    const auto picked = std::ranges::find(runeIdListToSell, id);
    const bool isAdded = picked == runeIdListToSell.end();
    if (isAdded) runeIdListToSell.push_back(id);
    else runeIdListToSell.erase(picked);
    RunePage->SelectItem(id, isAdded);
    ShowSale();
}

// Computes everything anew from the list, so it has to be called after each change of the list. A
// rune that is no longer owned adds 0 to the price.
void HeroRuneScript::ShowSale() {
    int price = 0;
    for (int64_t id : runeIdListToSell) price += ownRune(id) ? ownRune(id)->SELL_PRICE() : 0;
    const auto last = runeIdListToSell.empty() ? nullptr : ownRune(runeIdListToSell.back());
    if (RuneSellScript) RuneSellScript->Initialize(last, price, static_cast<int>(runeIdListToSell.size()));
}

void HeroRuneScript::OnCloseSellPopUp() {
    // Cleared before ShowSale, so that the panel is emptied before it is hidden.
    runeIdListToSell.clear();
    ShowSale();
    setShown(RuneSellScript, false);
    currentMode = Mode::Default;
    RefreshInventory(false);
}

void HeroRuneScript::OnConfirmToMultipleSell() { Begin(SellPicked(runeIdListToSell)); }
void HeroRuneScript::OnSingleSell() {
    if (SelectedRuneDetail) Begin(SellPicked({SelectedRuneDetail->UID}));
}

Task<> HeroRuneScript::SellPicked(std::vector<int64_t> ids) {
    // After a refusal or a failed sale the list stays as it was, and the player can confirm again.
    if (!co_await Sell(ids, false)) co_return;
    runeIdListToSell.clear();
    ShowSale();
    RefreshInventory(false);
}

void HeroRuneScript::OnBatchSell() {
    if (!RuneBatchSellScript || LobbyMenu::bVisitOtherUserMode) return;
    // A running sale or enhancement is ended first, so the batch panel opens in the default mode.
    if (currentMode == Mode::Sell) OnCloseSellPopUp();
    if (currentMode == Mode::Enhance) OnCloseEnhancePopUp();
    RuneBatchSellScript->object().show();
    RuneBatchSellScript->Initialize();
}

} // namespace game
