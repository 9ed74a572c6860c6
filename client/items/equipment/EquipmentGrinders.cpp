// The part of HeroEquipmentScript for grinders, for buying more slots, and for improving items.
#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/data/MemberText.h"
#include "client/data/NameList.h"
#include "client/items/GrinderSlot.h"
#include "client/items/ItemSlot.h"
#include "client/items/MorePlaces.h"
#include "client/items/equipment/GrinderScript.h"
#include "client/items/equipment/HeroEquipmentScript.h"
#include "client/items/equipment/HeroItemFusionScript.h"
#include "client/items/equipment/HeroItemOptionChangeScript.h"
#include "client/items/equipment/HeroItemSellScript.h"
#include "client/model/Belongings.h"
#include "client/model/LobbyMenu.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ItemRequests.h"
#include "client/records/LobbyRecords.h"
#include "client/records/UserInfo.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/core/Object.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

static bool tellsNotYet(const Object& place) {
    const auto& features = user().serverLockInfo;
    if (features && features->bGrinder) return false;
    UtilFunctions::CreateTooltipBox(place.transform().position(), localized("Text_ScheduledUpdates"));
    return true;
}

// ---- The list ----

void HeroEquipmentScript::ShowGrinders() {
    if (mainMenuToggles.empty() || !mainMenuToggles.back()) return;
    Toggle& menu = *mainMenuToggles.back();
    if (menu.isOn()) OnGrinderToggle(&menu);
    else menu.set(true);
}

void HeroEquipmentScript::OnGrinderToggle(Toggle* toggle) {
    if (!toggle->isOn() || LobbyMenu::bVisitOtherUserMode) return;
    OpenMenu(CurrentMode == MenuMode::GRINDING ? MenuMode::GRINDING : MenuMode::GRINDER);
    Tutorial::SendTutorialMessage("EVENT_ITEM_INV_SETMENU_BUTTON");
}

void HeroEquipmentScript::RefreshGrinder(ITEM_SET set_type, bool ScorllViewFix) {
    setShown(sortMenuBtnContainer, true);
    if (CurrentMode != MenuMode::GRINDING) CurrentMode = MenuMode::GRINDER;
    currentGrinderSet = set_type;
    UpdateAllItemAmount();
    std::vector<Shared<GrinderInformation>> grinders;
    for (auto& [id, grinder] : *user().GrinderInfos)
        if (id != 0 && (set_type == ITEM_SET::NONE || grinder->SetType() == set_type) &&
            !(bItemSaleMode && grinder->is_lock))
            grinders.push_back(grinder);
    setShown(itemInventory, true);
    if (itemInventory) itemInventory->Initialize(std::move(grinders), ScorllViewFix);
    setShown(subMenuBtnContainer, false);
    setShown(itemMenuBackBtn, true);
    ShowSortLabel(enumText(ItemOrder::sortType(ItemOrder::grinderSort)));
    ShowChosen(setMenuContainer, enumText(set_type));
    OnRefreshGrinders();
}

void HeroEquipmentScript::OnGrinder(GrinderSlot* slot) {
    const auto grinder = slot->CurrentInfo();
    if (!grinder || tellsNotYet(slot->object()) || LobbyMenu::bVisitOtherUserMode) return;
    if (bItemSaleMode) {
        const auto chosen = std::ranges::find(selectedSellGrinderIDs, grinder->id);
        if (chosen == selectedSellGrinderIDs.end()) selectedSellGrinderIDs.push_back(grinder->id);
        else selectedSellGrinderIDs.erase(chosen);
        return ShowGrinderSale();
    }
    selectedGrinderUID = grinder->id;
    OnRefreshGrinders();
    if (CurrentMode == MenuMode::GRINDING) {
        if (grinderScript && !grinderScript->IsMaxGrinding()) grinderScript->SetGrinder(slot);
        return;
    }
    OnCloseEquipInfo();
    setShown(equipItemSlot, false);
    setShown(CurrentGrinderSlot, true);
    if (CurrentGrinderSlot) CurrentGrinderSlot->Initialize(slot);
}

void HeroEquipmentScript::CloseSelectedGrinderWindow() {
    selectedGrinderUID = 0;
    setShown(CurrentGrinderSlot, false);
    OnRefreshGrinders();
}

void HeroEquipmentScript::OnGrinding(ItemSlot* slot) {
    const auto item = slot->CurrentInfo();
    if (!item || !grinderScript || LobbyMenu::bVisitOtherUserMode || tellsNotYet(slot->object())) return;
    CurrentMode = MenuMode::GRINDING;
    selectedGrinderUID = 0;
    setShown(currentItemSlot, false);
    setShown(CurrentGrinderSlot, false);
    setShown(equipItemSlot, false);
    OnCloseEquipInfo();
    setShown(grinderScript, true);
    grinderScript->Initialize(slot);
    OpenGrinderSet(item->set_type);
}

void HeroEquipmentScript::OpenGrinderSet(ITEM_SET set) {
    if (CurrentMode != MenuMode::GRINDING) return;
    if (!mainMenuToggles.empty()) mainMenuToggles.back()->set(true);
    for (auto& menu : {equipmentMenuContainer, setMenuContainer}) setShown(menu, false);
    setShown(grindingLabel, true);
    setText(grindingLabel, localized("Text_Grinding_List", memberText<"Text_Item_ITEMSET_">(set)));
    RefreshGrinder(set, false);
}

// ---- Selling grinders ----

void HeroEquipmentScript::ShowGrinderSale() {
    OnRefreshGrinders();
    int sum = 0;
    for (int64_t id : selectedSellGrinderIDs) sum += ownGrinder(id) ? ownGrinder(id)->SellGold() : 0;
    const auto last = selectedSellGrinderIDs.empty() ? nullptr : ownGrinder(selectedSellGrinderIDs.back());
    if (heroItemSellScript)
        heroItemSellScript->Initialize_Grinder(last, sum, static_cast<int>(selectedSellGrinderIDs.size()));
}
void HeroEquipmentScript::GrinderSellInfoExit() {
    if (selectedSellGrinderIDs.size() < 2) return PressSaleSaleOffBtn();
    selectedSellGrinderIDs.pop_back();
    ShowGrinderSale();
}

std::string HeroEquipmentScript::SellGrinderCheck() const {
    std::vector<std::string> names;
    for (int64_t id : bItemSaleMode ? selectedSellGrinderIDs : std::vector{selectedGrinderUID})
        if (const auto grinder = ownGrinder(id);
            grinder && (grinder->Grade() == ITEM_GRADE::HEROIC || grinder->Grade() == ITEM_GRADE::LEGEND))
            names.push_back(grinder->GRINDER_NAME());
    return nameList(names);
}

void HeroEquipmentScript::SellGrinderConfirm() { start(SellGrinderProcess()); }

Task<> HeroEquipmentScript::SellGrinderProcess() {
    if (isSelling || LobbyMenu::bVisitOtherUserMode) co_return;
    const During selling(isSelling);
    const std::vector<int64_t> ids = bItemSaleMode ? selectedSellGrinderIDs : std::vector{selectedGrinderUID};
    int price = 0;
    for (int64_t id : ids) {
        if (!ownGrinder(id)) co_return;
        price += ownGrinder(id)->SellGold();
    }
    if (ids.empty()) co_return;
    const std::string precious = SellGrinderCheck();
    if (!co_await MaySell(precious.empty() ? "" : localized("Text_Grinder_Sell_Warning_0", precious),
                          localized("Text_Grinder_Sell_Warning_1", price, ids.size()),
                          "Text_Grinder_Sell_Warning_Title"))
        co_return;
    {
        BusySign busy;
        co_await user().items().SellGrinder(ids);
    }
    if (ownGrinder(ids.front())) co_return RefreshGrinder(currentGrinderSet, true); // the sale was refused
    if (bItemSaleMode) co_return PressSaleSaleOffBtn();
    CloseSelectedGrinderWindow();
    RefreshGrinder(currentGrinderSet, true);
    if (grinderScript && grinderScript->object().isShown()) grinderScript->SelectGrinderSlotSelled();
}

// ---- More slots ----

void HeroEquipmentScript::OnItemExpandItemSlot() {
    if (!LobbyMenu::bVisitOtherUserMode) start(ExpandProcess(IsInGrinders() ? SLOT_TYPE::GRINDER : SLOT_TYPE::ITEM));
}

Task<> HeroEquipmentScript::ExpandProcess(SLOT_TYPE type) {
    if (bExpandGrinderProcessing) co_return;
    const During expanding(bExpandGrinderProcessing);
    if (co_await BuyPlaces(type)) UpdateAllItemAmount();
}

// ---- Changing options ----

void HeroEquipmentScript::ChangeOptions(int64_t id) {
    if (!OptionChagePopup || !id || LobbyMenu::bVisitOtherUserMode) return;
    OptionChagePopup->object().show();
    OptionChagePopup->Initialize(id);
}
void HeroEquipmentScript::OnOptionChange() { ChangeOptions(selectedItemUID); }
void HeroEquipmentScript::OnOptionChangeForEquipped() { ChangeOptions(equipItemSlot ? equipItemSlot->UID : 0); }

void HeroEquipmentScript::RefreshAfterOptionChange(bool forEquipped) {
    const auto& card = forEquipped ? equipItemSlot : currentItemSlot;
    if (card && !card->isEmpty()) card->Initialize(Shared<BaseInformation>(ownItem(card->UID)));
    if (forEquipped) RefreshEquipSlots();
    else RefreshItem(currentItemType, currentItemSet, true);
    RefreshHeroStatWithCurrentSelectedItem();
}

// ---- Enhancement ----

void HeroEquipmentScript::OnFusionForInv() {
    if (LobbyMenu::bVisitOtherUserMode || !selectedItemUID) return;
    fusionItemUID = selectedItemUID;
    setShown(amountBG, true);
    OpenFusionWindow();
}
void HeroEquipmentScript::OnFusionForEquip() {
    if (LobbyMenu::bVisitOtherUserMode || !equipItemSlot || equipItemSlot->isEmpty()) return;
    fusionItemUID = equipItemSlot->UID;
    OpenFusionWindow();
}

void HeroEquipmentScript::OpenFusionWindow() {
    if (!heroItemFusionScript) return;
    if (IsInGrinders() && !mainMenuToggles.empty()) mainMenuToggles.front()->set(true); // switches to the list of items
    bFusionMode = true;
    heroItemFusionScript->object().show();
    heroItemFusionScript->Initialize(ownItem(fusionItemUID));
    if (itemInventory) itemInventory->equipSortType = ItemOrder::EquipSortType::FUSION_TYPE;
    RefreshItem(ITEM_TYPE::NONE, ITEM_SET::NONE, false);
    Tutorial::SendTutorialMessage("EVENT_ITEM_INV_ENHANCE_MENU");
}

void HeroEquipmentScript::OnCloseFusionInfo() {
    setShown(materialInfo, false);
    setShown(heroItemFusionScript, false);
    bFusionMode = false;
    RefreshItem(currentItemType, currentItemSet, false);
    RefreshEquipSlots();
    const auto item = ownItem(fusionItemUID);
    for (auto& card : {equipItemSlot, currentItemSlot})
        if (item && card && card->object().isShown() && card->UID == fusionItemUID)
            card->Initialize(Shared<BaseInformation>(item));
    ShowLockOf(fusionItemUID);
    RefreshHeroStatWithCurrentSelectedItem();
}

} // namespace game
