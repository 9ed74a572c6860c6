#include "client/items/equipment/HeroEquipmentScript.h"

#include <algorithm>

#include "client/data/GameDataTable.h"
#include "client/items/DeveloperPanel.h"
#include "client/items/GrinderSlot.h"
#include "client/items/ItemSlot.h"
#include "client/items/equipment/GrinderScript.h"
#include "client/items/equipment/HeroItemFusionScript.h"
#include "client/items/equipment/HeroItemOptionChangeScript.h"
#include "client/items/equipment/HeroItemSellScript.h"
#include "client/items/equipment/HeroItemStatScript.h"
#include "client/model/Belongings.h"
#include "client/model/HeroNames.h"
#include "client/model/LobbyMenu.h"
#include "client/model/Tutorial.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ItemRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/LobbyRecords.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UISoundManager.h"
#include "client/ui/UtilPanels.h"
#include "client/ui/WarningPopupScript.h"
#include "engine/base/Format.h"
#include "engine/base/Text.h"
#include "engine/core/Object.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Localized.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"
#include "engine/widgets/Tween.h"

namespace game {

using enum UISoundManager::UISOUNDKEY;

Shared<CharacterInformation> HeroEquipmentScript::Hero() const { return ownHero(selectedHeroUID); }
static void restart(const Ref<ItemSlot>& card) { // plays the slot's animation for a new item
    if (card) restartTweens(card->object());
}

// ---- Opening ----

void HeroEquipmentScript::Initialize(int64_t hero) {
    selectedHeroUID = hero;
    selectedItemUID = selectedGrinderUID = fusionItemUID = 0;
    bFusionMode = false;
    currentItemType = {};
    currentItemSet = currentGrinderSet = {};
    CurrentMode = MenuMode::ITEM;
    const auto& features = user().serverLockInfo;
    if (!mainMenuToggles.empty()) setShown(mainMenuToggles.back(), features && features->bGrinder);
    PressSaleSaleOffBtn();
    RefreshEquipSlots();
    for (auto& card : {currentItemSlot, equipItemSlot, materialInfo}) setShown(card, false);
    for (auto& part : {sortMenu, sortMenu_Grinder, itemMenuBackBtn}) setShown(part, false);
    setShown(itemInventory, false);
    setShown(heroItemFusionScript, false);
    setShown(CurrentGrinderSlot, false);
    setShown(grinderScript, false);
    setShown(SaleWarningPopupScript, false);
    for (auto& part : {mainMenuBtnContainer, subMenuBtnContainer, amountBG}) setShown(part, true);
    if (!mainMenuToggles.empty() && mainMenuToggles.front()) {
        mainMenuToggles.front()->set(true);
        OnEquipMenuToggle(mainMenuToggles.front().get());
    }
    setShown(sortMenuBtnContainer, !subMenuBtnContainer); // while the submenus are shown, there is no list to sort
    with(orderToggle, [](Toggle& toggle) { toggle.setQuietly(!ItemOrder::isAscending(ItemOrder::itemDirection)); });
    Tutorial::SendTutorialMessage("EVENT_ITEM_INV_OPEN");
    beginDeveloperPanel(itemCheatScript, object(), "cheats/ItemCheat");

    const bool isVisit = LobbyMenu::bVisitOtherUserMode;
    for (auto& toggle : mainMenuToggles) setEnabled(toggle, !isVisit);
    for (auto& button : ownerButtons) setEnabled(button, !isVisit);
    with(ownThings, [&](Toggle& toggle) {
        toggle.set(!isVisit);
        toggle.object().show(!isVisit);
    });
    if (isVisit)
        for (auto& part : {sortMenuBtnContainer, amountBG, equipmentMenuContainer}) setShown(part, false);
    setShown(visitModeContainer, isVisit);
}

void HeroEquipmentScript::OnHero(int64_t hero) {
    selectedHeroUID = hero;
    setShown(equipItemSlot, false);
    RefreshEquipSlots();
    RefreshHeroStatWithCurrentSelectedItem();
    if (!LobbyMenu::bVisitOtherUserMode) with(ownThings, [](Toggle& toggle) { toggle.set(true); }); // shows the items
}

void HeroEquipmentScript::OnTopAgain() {
    if (!itemInventory || !itemInventory->object().isShown()) return UpdateAllItemAmount();
    if (IsInGrinders()) RefreshGrinder(currentGrinderSet, true);
    else RefreshItem(listedType, listedSet, true);
}

void HeroEquipmentScript::AccessRefreshItem() { RefreshItem(currentItemType, currentItemSet, false); }

// ---- Menus ----

void HeroEquipmentScript::OnEquipMenuToggle(Toggle* toggle) {
    if (!toggle->isOn()) return;
    LeaveGrinding();
    OpenMenu(MenuMode::ITEM);
}

void HeroEquipmentScript::OnSetMenuToggle(Toggle* toggle) {
    if (!toggle->isOn()) return;
    LeaveGrinding();
    OpenMenu(MenuMode::SET);
    Tutorial::SendTutorialMessage("EVENT_ITEM_INV_SETMENU_BUTTON");
}

void HeroEquipmentScript::OpenMenu(MenuMode mode) {
    const bool byType = mode == MenuMode::ITEM;
    LeaveList();
    currentItemType = {};
    currentItemSet = {};
    CurrentMode = mode;
    if (itemInventory)
        itemInventory->equipSortType =
            byType ? ItemOrder::EquipSortType::ITEM_TYPE : ItemOrder::EquipSortType::SET_TYPE;
    UpdateAllItemAmount();
    if (mode != MenuMode::GRINDING && itemMenuBackBtn && itemMenuBackBtn->isShown()) OnBackToMainMenu();
    setShown(equipmentMenuContainer, byType);
    setShown(setMenuContainer, !byType);
    setShown(grindingLabel, false);
    ListAll();
}

// A second touch on the listed type shows all types again.
void HeroEquipmentScript::OnEquipmentMenu(Button* btn) {
    if (const auto type = tryEnum<ITEM_TYPE>(btn->object().name()))
        OnEquipmentMenu_type(*type == listedType ? ITEM_TYPE::NONE : *type);
}
void HeroEquipmentScript::OnEquipmentMenu_type(ITEM_TYPE type) {
    if (!LobbyMenu::bVisitOtherUserMode) RefreshItem(type, ITEM_SET::NONE, false);
}

void HeroEquipmentScript::OnEquipmentEmptyMenu(Button* btn) {
    const auto type = tryEnum<ITEM_TYPE>(upper(split(btn->object().name(), '_').front()));
    if (LobbyMenu::bVisitOtherUserMode || !type) return;
    LeaveSale();
    LeaveGrinding();
    with(ownThings, [](Toggle& toggle) { toggle.set(true); }); // shows the items in place of the heroes
    if (!mainMenuToggles.empty()) mainMenuToggles.front()->set(true);
    OnEquipmentMenu_type(*type);
}

void HeroEquipmentScript::OnSetMenu(Button* btn) {
    const auto set = tryEnum<ITEM_SET>(btn->object().name());
    if (!set) return;
    const auto next = [&](ITEM_SET current) { return *set == current ? ITEM_SET::NONE : *set; };
    if (CurrentMode == MenuMode::GRINDER) RefreshGrinder(next(currentGrinderSet), false);
    else if (CurrentMode == MenuMode::SET) RefreshItem(ITEM_TYPE::NONE, next(listedSet), false);
    Tutorial::SendTutorialMessage("EVENT_ITEM_INV_SET_BUTTON");
}

void HeroEquipmentScript::OnBackToMainMenu() {
    if (bFusionMode) return OnCloseFusionInfo();
    LeaveSale();
    LeaveGrinding();
    for (auto& part : {sortMenuBtnContainer, itemMenuBackBtn, sortMenu, sortMenu_Grinder}) setShown(part, false);
    setShown(itemInventory, false);
    for (auto& part : {subMenuBtnContainer, amountBG}) setShown(part, true);
    setShown(currentItemSlot, false);
    setShown(CurrentGrinderSlot, false);
    selectedItemUID = selectedGrinderUID = 0;
    RefreshEquipSlots();
    UpdateAllItemAmount();
    ListAll();
}

// Lists everything, unless the template has submenus in which the player first chooses a type or a set.
void HeroEquipmentScript::ListAll() {
    if (subMenuBtnContainer || LobbyMenu::bVisitOtherUserMode) return;
    currentItemType = {};
    currentItemSet = currentGrinderSet = {};
    RefreshList(false);
}

// Ends what the player has begun with the present list, such as an enhancement or a sale, before another list opens.
void HeroEquipmentScript::LeaveList() {
    if (bFusionMode) OnCloseFusionInfo();
    LeaveSale();
    for (auto& menu : {sortMenu, sortMenu_Grinder}) setShown(menu, false);
    setShown(currentItemSlot, false);
    setShown(CurrentGrinderSlot, false);
    selectedItemUID = selectedGrinderUID = 0;
    ShowStats(nullptr);
}
void HeroEquipmentScript::LeaveSale() {
    if (bItemSaleMode) PressSaleSaleOffBtn();
}
void HeroEquipmentScript::LeaveGrinding() {
    if (!grinderScript || !grinderScript->object().isShown()) return;
    grinderScript->OnClose();
    CurrentMode = MenuMode::ITEM;
}

// ---- What is shown ----

void HeroEquipmentScript::RefreshEquipSlots() {
    const auto hero = Hero();
    for (size_t i = 0; i < equippedSlots.size(); i++) {
        const auto item = hero ? ownItem(*hero->itemSlots()[i]) : nullptr;
        setShown(equippedSlots[i], item != nullptr);
        if (item && equippedSlots[i]) equippedSlots[i]->Initialize(Shared<BaseInformation>(item));
    }
    ShowStats(nullptr);
}

void HeroEquipmentScript::ShowStats(const Shared<NewItemInformation>& preview) {
    const auto hero = Hero();
    if (!hero || !heroItemStatScript) return;
    if (!preview || preview->itemType == ITEM_TYPE::NONE)
        return heroItemStatScript->Initialize(*hero, *hero->STAT(), nullptr);
    std::array<int64_t, 6> items;
    std::array<int64_t, 2> runes = {hero->runeSlot0, hero->runeSlot1};
    for (size_t i = 0; i < items.size(); i++) items[i] = *hero->itemSlots()[i];
    items.at(static_cast<size_t>(preview->SLOT_IDX())) = preview->id;
    const auto next = hero->GetStat(items, runes);
    heroItemStatScript->Initialize(*hero, *hero->STAT(), next.get());
}
void HeroEquipmentScript::RefreshHeroStatWithCurrentSelectedItem() {
    if (currentItemSlot && currentItemSlot->object().isShown() && !currentItemSlot->isEmpty())
        ShowStats(currentItemSlot->CurrentInfo());
}

static void showAmount(const Ref<Object>& menu, std::string_view name, int amount) {
    Object* button = menu ? menu->find(name) : nullptr;
    Object* label = button ? button->find("Amount") : nullptr;
    if (label) setText(Ref<Label>(label->component<Label>()), std::to_string(amount));
}
void HeroEquipmentScript::ShowChosen(const Ref<Object>& menu, std::string_view name) {
    if (!menu) return;
    for (Object& button : menu->children())
        if (Object* mark = button.find("Chosen")) mark->show(button.name() == name);
}
static bool isFree(const NewItemInformation& item) { return item.equip_char_id == 0; }

void HeroEquipmentScript::InitializeEquipAmounts() {
    const auto& items = *user().newItemInfo;
    for (int type = static_cast<int>(ITEM_TYPE::SWORD); type <= static_cast<int>(ITEM_TYPE::RING); type++)
        showAmount(equipmentMenuContainer, enumText(static_cast<ITEM_TYPE>(type)),
                   static_cast<int>(std::ranges::count_if(items, [&](auto& entry) {
                       return isFree(*entry.second) && static_cast<int>(entry.second->itemType) == type;
                   })));
}

void HeroEquipmentScript::InitializeSetAmounts() {
    const auto& player = user();
    for (int number = static_cast<int>(ITEM_SET::SetATK); number <= static_cast<int>(ITEM_SET::SetProperty); number++) {
        const auto set = static_cast<ITEM_SET>(number);
        int amount = 0;
        if (CurrentMode == MenuMode::SET)
            for (auto& [id, item] : *player.newItemInfo) amount += isFree(*item) && item->set_type == set;
        if (IsInGrinders())
            for (auto& [id, grinder] : *player.GrinderInfos) amount += id != 0 && grinder->SetType() == set;
        showAmount(setMenuContainer, enumText(set), amount);
    }
}

void HeroEquipmentScript::UpdateAllItemAmount() {
    const auto& player = user();
    const bool grinders = IsInGrinders();
    const auto count =
        grinders ? std::ranges::count_if(*player.GrinderInfos, [](auto& entry) { return entry.first >= 0; })
                 : std::ranges::count_if(*player.newItemInfo, [](auto& entry) { return isFree(*entry.second); });
    setText(amountLabel, format("{0}/{1}", static_cast<int>(count),
                                grinders ? player.userinfo->GRINDER_SLOTS() : player.userinfo->ITEM_SLOTS()));
    InitializeEquipAmounts();
    InitializeSetAmounts();
    setText(AmountLabel, localized(grinders ? "Text_Inv_HaveGrinders" : "Text_Inv_HaveItems"));
}

void HeroEquipmentScript::RefreshItem(ITEM_TYPE item_type, ITEM_SET set_type, bool ScorllViewFix) {
    setShown(sortMenuBtnContainer, true);
    UpdateAllItemAmount();
    std::vector<Shared<NewItemInformation>> items;
    for (auto& [id, item] : *user().newItemInfo) {
        const bool isWanted = (item_type == ITEM_TYPE::NONE || item->itemType == item_type) &&
                              (set_type == ITEM_SET::NONE || item->set_type == set_type);
        const bool isBarred = item->is_lock && (bFusionMode || bItemSaleMode);
        if (isFree(*item) && isWanted && !isBarred && !(bFusionMode && id == fusionItemUID)) items.push_back(item);
    }
    setShown(itemInventory, true);
    if (itemInventory) itemInventory->Initialize(std::move(items), ScorllViewFix);
    setShown(subMenuBtnContainer, false);
    setShown(itemMenuBackBtn, true);
    listedType = item_type;
    listedSet = set_type;
    if (!bFusionMode) {
        currentItemType = item_type;
        currentItemSet = set_type;
    }
    ShowSortLabel(enumText(ItemOrder::sortType(ItemOrder::itemSort)));
    ShowChosen(equipmentMenuContainer, enumText(item_type));
    ShowChosen(setMenuContainer, enumText(set_type));
    OnRefreshItems();
}

// ---- Choosing ----

void HeroEquipmentScript::OnItem(ItemSlot* slot) {
    const auto item = slot->CurrentInfo();
    if (!item) return;
    if (bFusionMode) {
        if (item->is_lock) MessageBox::Tell("Text_Inventory_ItemisLocked", "Text_OK");
        else if (heroItemFusionScript) heroItemFusionScript->OnListed(item);
        return;
    }
    if (bItemSaleMode) {
        const auto chosen = std::ranges::find(selectedSellItemIDs, item->id);
        if (chosen == selectedSellItemIDs.end()) selectedSellItemIDs.push_back(item->id);
        else selectedSellItemIDs.erase(chosen);
        return ShowSale();
    }
    if (currentItemSlot && currentItemSlot->object().isShown() && selectedItemUID == item->id)
        return slot->OnItemPopup(); // a second touch opens the pop-up about the item
    OnCloseEquipInfo();
    setShown(equipItemSlot, false);
    setShown(currentItemSlot, true);
    with(currentItemSlot, [&](ItemSlot& card) { card.Initialize(Shared<BaseInformation>(item)); });
    itemInventory->SelectItem(std::exchange(selectedItemUID, item->id), false);
    itemInventory->SelectItem(item->id, true);
    ShowLockOf(item->id);
    restart(currentItemSlot);
    ShowStats(item);
    UISoundManager::PlaySound(UI_BtTouch);
    Tutorial::SendTutorialMessage("EVENT_ITEM_INV_SELECT_ITEM");
}

void HeroEquipmentScript::OnEquipSlot(ItemSlot* slot) {
    const auto item = slot->CurrentInfo();
    if (bFusionMode || !item) return;
    LeaveSale();
    LeaveGrinding();
    OnCloseEquipInfo();
    CloseSelectedWindow();
    setShown(equipItemSlot, true);
    with(equipItemSlot, [&](ItemSlot& card) { card.Initialize(Shared<BaseInformation>(item)); });
    slot->ShowSelectMarker(true);
    SetUsingItemLock(slot);
    restart(equipItemSlot);
    if (!mainMenuToggles.empty()) mainMenuToggles.front()->set(true);
    OnEquipmentMenu_type(item->itemType);
    Tutorial::SendTutorialMessage("EVENT_ITEM_SELECT_EQUIP");
}

void HeroEquipmentScript::OnCloseEquipInfo() {
    for (auto& slot : equippedSlots)
        if (slot) slot->ShowSelectMarker(false);
}

void HeroEquipmentScript::CloseSelectedWindow() {
    if (itemInventory) itemInventory->AllSelectMarkerDelete();
    setShown(currentItemSlot, false);
    selectedItemUID = 0;
    ShowStats(nullptr);
}

ItemSlot* HeroEquipmentScript::FindEquipSlot(int64_t uID) const {
    for (auto& slot : equippedSlots)
        if (slot && slot->object().isShown() && slot->UID == uID) return slot.get();
    return nullptr;
}

// ---- Wearing items ----

void HeroEquipmentScript::EquipConfirm() {
    if (!isEquipping && !LobbyMenu::bVisitOtherUserMode) start(EquipProcess());
}

Task<> HeroEquipmentScript::EquipProcess() {
    const During equipping(isEquipping);
    auto& player = user();
    const auto item = ownItem(selectedItemUID);
    const auto hero = Hero();
    if (!item || !hero || item->itemType == ITEM_TYPE::NONE) co_return;
    const int slot = item->SLOT_IDX();
    if (const int64_t wornId = *hero->itemSlots()[static_cast<size_t>(slot)]) {
        const auto worn = ownItem(wornId);
        if (!worn || worn->is_lock) {
            co_await MessageBox::Tell(worn ? "Text_LockItem_NotEquip" : "Text_Item_NotFound", "Text_OK");
            co_return;
        }
        if (!co_await MessageBox::Confirm(localized("Text_MountItemGoesAway", worn->ITEM_NAME(), shortNameOf(*hero)),
                                          "Text_Yes", "Text_No"))
            co_return;
    }
    {
        BusySign busy;
        co_await player.items().EquipItemTo(hero->id, item->id, slot);
    }
    RefreshItem(currentItemType, currentItemSet, true);
    RefreshEquipSlots();
    const auto worn = ownItem(item->id);
    if (!worn || worn->equip_char_id != hero->id) co_return; // the request was refused
    for (auto& card : {currentItemSlot, equipItemSlot}) setShown(card, false);
    UISoundManager::PlaySound(UI_SlotOn);
    Tutorial::SendTutorialMessage("EVENT_ITEM_INV_EQUIP");
}

void HeroEquipmentScript::UnEquipConfirm() {
    if (!isEquipping && !LobbyMenu::bVisitOtherUserMode) start(UnEquipProcess());
}

Task<> HeroEquipmentScript::UnEquipProcess() {
    const During equipping(isEquipping);
    auto& player = user();
    const auto item = equipItemSlot ? ownItem(equipItemSlot->UID) : nullptr;
    if (!item) co_return;
    const int price = item->UNEQUIP_PRICE();
    if (!co_await MessageBox::Confirm(BoxText{.text = format(localized("Text_ReleaseItem"), price),
                                              .confirm = "Text_Yes",
                                              .refuse = "Text_No",
                                              .bNoLocalization = true}))
        co_return;
    if (player.userinfo->gold < price) {
        co_await MessageBox::Tell("Text_Store_NotEnoughGOLD");
        co_return;
    }
    {
        BusySign busy;
        co_await player.items().UnequipItem(item->id);
    }
    RefreshEquipSlots();
    RefreshList(true);
    const auto now = ownItem(item->id);
    if (now && now->equip_char_id != 0) co_return; // the request was refused
    setShown(equipItemSlot, false);
    UISoundManager::PlaySound(UI_SlotOff);
}

REGISTER(HeroEquipmentScript, Component) {
    FIELDS(equipmentMenuContainer, setMenuContainer, itemInventory, equippedSlots, mainMenuToggles, itemMenuBackBtn,
           mainMenuBtnContainer, subMenuBtnContainer, amountBG, amountLabel, AmountLabel, grindingLabel,
           currentItemSlot, equipItemSlot, materialInfo, CurrentGrinderSlot, heroItemStatScript, visitModeContainer,
           ownerButtons, ownThings, SaleWarningPopupScript, heroItemSellScript, SeletSaleBtnOn, SeletSaleBtnOff,
           sellDisable, optionChangeDisable, optionChangeDisableForEquipped, selectLocked, selectUnlocked, usingLocked,
           usingUnlocked, SelectedItemLockButtonLabel, usingLockCaption, sortMenuBtnContainer, sortMenu,
           sortMenu_Grinder, sortMenuLabel, orderToggle, grinderScript, heroItemFusionScript, OptionChagePopup);
    OPERATIONS(Initialize, OnHero, OnTopAgain, AccessRefreshItem, OnEquipMenuToggle, OnSetMenuToggle, OnEquipmentMenu,
               OnEquipmentEmptyMenu, OnSetMenu, OnBackToMainMenu, OnItem, OnEquipSlot, OnCloseEquipInfo,
               CloseSelectedWindow, EquipConfirm, UnEquipConfirm, PressSaleSaleOnBtn, PressSaleSaleOffBtn, SellConfirm,
               OnItemLock, OnUsingItemLock, ShowSortMenu, SelectSortMenu, OnOrderSort, OnGrinderToggle, ShowGrinders,
               OnGrinder, OnGrinding, CloseSelectedGrinderWindow, SellGrinderConfirm, OnItemExpandItemSlot,
               OnOptionChange, OnOptionChangeForEquipped, OnFusionForInv, OnFusionForEquip, OnCloseFusionInfo);
}

} // namespace game
