#include "client/items/inventory/InventoryScript.h"

#include <algorithm>
#include <tuple>

#include "client/battle/entry/EnterStageScript.h"
#include "client/data/GameDataTable.h"
#include "client/data/Items.h"
#include "client/heroes/HeroFigure.h"
#include "client/heroes/HeroInformationScript.h"
#include "client/heroes/HeroInventoryDoc.h"
#include "client/heroes/HeroSlot.h"
#include "client/items/ItemSetText.h"
#include "client/items/ItemSlot.h"
#include "client/items/inventory/FusionScript.h"
#include "client/items/inventory/InventorySplitContainer.h"
#include "client/lobby/LobbyWay.h"
#include "client/model/Belongings.h"
#include "client/model/HeroUse.h"
#include "client/model/UserDataManager.h"
#include "client/records/CharacterInformation.h"
#include "client/ui/Backdrop.h"
#include "client/ui/Screens.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

Shared<CharacterInformation> InventoryScript::Hero() const { return ownHero(selectedCharacterUID); }
Shared<NewItemInformation> InventoryScript::ItemOf(int64_t id) { return ownItem(id); }
FusionScript* InventoryScript::Panel() const {
    if (mode == Mode::Items) return itemFusionScript.get();
    return mode == Mode::Fusion || mode == Mode::Awakening ? heroFusionScript.get() : nullptr;
}

// ---- Modes ----

void InventoryScript::OpenInventory(Mode first) {
    const auto& player = user();
    selectedCharacterUID = selectedItemUID = 0;
    setShown(NewHeroObject, player.HasNewHeroEvent());
    setShown(NewItemObject, player.HasNewItemEvent());
    SetMode(first);
}

void InventoryScript::Close() {
    if (!TellLobby("CloseOldInventory")) CloseScreen(object());
}

void InventoryScript::OnMode(Toggle* toggle) {
    const auto next = tryEnum<Mode>(toggle->object().name());
    if (toggle->isOn() && next && *next != mode) SetMode(*next);
}

void InventoryScript::SetMode(Mode next) {
    mode = next;
    for (auto& toggle : modes)
        if (toggle) toggle->setQuietly(toggle->object().name() == enumText(mode));
    const bool listsItems = mode == Mode::Equip || mode == Mode::Items;
    setShown(heroes, !listsItems);
    setShown(items, listsItems);
    setShown(categories, mode == Mode::Equip);
    setShown(heroPanel, !Panel());
    setShown(heroFusionScript, mode == Mode::Fusion || mode == Mode::Awakening);
    setShown(itemFusionScript, mode == Mode::Items);
    if (mode == Mode::Items && itemFusionScript) itemFusionScript->InitializeItem(selectedItemUID);
    else if (Panel()) {
        heroFusionScript->InitializeHero(selectedCharacterUID);
        if (mode == Mode::Awakening) heroFusionScript->SetSeeAwake();
        else heroFusionScript->SetSeeFusion();
    }
    if (listsItems) RefreshItemInventory();
    else RefreshHeroInventory();
    SetHeroInformation();
    SetItemInformation();
}

void InventoryScript::OnEquipItemRefresh(Toggle* toggle) {
    const auto type = tryEnum<ITEM_TYPE>(toggle->object().name());
    if (!toggle->isOn() || !type) return;
    category = *type;
    SetMode(Mode::Equip);
}

void InventoryScript::OnWornSlot(ItemSlot* slot) {
    const auto place = std::ranges::find(equippedSlots, Ref<ItemSlot>(slot));
    const auto index = static_cast<size_t>(place - equippedSlots.begin());
    if (index >= itemEquipCateToggles.size() || !itemEquipCateToggles[index]) return;
    Toggle& toggle = *itemEquipCateToggles[index];
    if (toggle.isOn()) OnEquipItemRefresh(&toggle);
    else toggle.set(true);
}

void InventoryScript::OnItemEnhancement() {
    if (selectedItemUID) SetMode(Mode::Items);
}

// ---- Lists ----

void InventoryScript::RefreshHeroInventory() {
    if (!heroInventory) return;
    const auto all = ownHeroes();
    heroInventory->Initialize(all);
    if (!Hero()) selectedCharacterUID = heroInventory->GetFirstHeroId();
    if (mode == Mode::Fusion)
        for (auto& hero : all)
            heroInventory->SetDisableHero(hero->id, IsParty(hero->id), localized("Text_PartyMember"));
    ShowMarks();
}

// Returns the items for the list. Mode Equip: the items of the chosen type, with those that the hero wears first. Mode
// Items: all items except the one that is being enhanced.
std::vector<Shared<NewItemInformation>> InventoryScript::ListedItems() const {
    std::vector<Shared<NewItemInformation>> listed;
    for (auto& [id, item] : *user().newItemInfo)
        if (mode == Mode::Equip ? item->itemType == category
                                : !itemFusionScript || itemFusionScript->FUSION_BASE() != id)
            listed.push_back(item);
    if (mode != Mode::Equip) return listed;
    std::ranges::stable_sort(listed, std::greater(), [&](auto& item) {
        const int wearer = item->equip_char_id == 0 ? 0 : item->equip_char_id == selectedCharacterUID ? 2 : 1;
        return std::tuple(wearer, item->star_rate, item->grade, item->level);
    });
    return listed;
}

void InventoryScript::RefreshItemInventory() {
    auto listed = ListedItems();
    if (mode == Mode::Equip)
        selectedItemUID =
            !listed.empty() && listed.front()->equip_char_id == selectedCharacterUID ? listed.front()->id : 0;
    if (itemInventory) itemInventory->Initialize(std::move(listed));
}

void InventoryScript::ShowMarks() {
    if (itemInventory) itemInventory->UpdateViews();
    if (!heroInventory) return;
    const FusionScript* panel = Panel();
    heroInventory->ClearSelectedInfo();
    if (!panel) heroInventory->SetSelectHeroStatus(selectedCharacterUID, true);
    else {
        for (int64_t id : panel->MaterialIds()) heroInventory->SetSelectHeroStatus(id, true);
        heroInventory->SetSelectHeroStatus(panel->FUSION_BASE(), true, true);
    }
}

bool InventoryScript::IsSelected(int64_t itemUID, bool bFusionSelected) const {
    const FusionScript* panel = Panel();
    if (bFusionSelected) return panel && panel->IsMaterial(itemUID);
    return itemUID != 0 && itemUID == (panel ? panel->FUSION_BASE() : selectedItemUID);
}
bool InventoryScript::IsEquipped(int64_t itemUID, bool bOtherEquip) const {
    const auto item = ItemOf(itemUID);
    if (!item || !selectedCharacterUID || !item->equip_char_id) return false;
    return (item->equip_char_id != selectedCharacterUID) == bOtherEquip;
}

// ---- Choosing ----

void InventoryScript::SelectHero(HeroSlot* card) {
    if (card->isEmpty()) return;
    const int64_t id = card->UID;
    if (FusionScript* panel = Panel()) {
        const bool isMaterial = mode == Mode::Fusion && panel->FUSION_BASE() && panel->FUSION_BASE() != id;
        const bool isRefused = IsLeader(id) || IsLock(id); // AddFusionMaterial tells the player why
        if (isMaterial && !isRefused && !panel->IsMaterial(id) && IsParty(id)) return Begin(UnRegPartyProcess(id));
        panel->AddFusionMaterial(id);
        if (panel->FUSION_BASE()) selectedCharacterUID = panel->FUSION_BASE();
        return ShowMarks();
    }
    selectedCharacterUID = id;
    ShowMarks();
    SetHeroInformation();
}

void InventoryScript::ChooseItem(int64_t id) {
    selectedItemUID = id;
    ShowMarks();
    SetItemInformation();
    SetHeroInformation();
}
void InventoryScript::SelectItem(ItemSlot* card) {
    FusionScript* panel = Panel();
    if (!panel) return ChooseItem(card->UID);
    const int64_t before = panel->FUSION_BASE();
    panel->AddFusionMaterial(card->UID);
    if (panel->FUSION_BASE() != before) RefreshItemInventory();
    ShowMarks();
}

// ---- What is shown ----

void InventoryScript::SetHeroInformation() {
    const auto hero = Hero();
    if (!hero) return;
    const Backdrop* backdrop = object().component<Backdrop>();
    HeroFigure* figure = backdrop && backdrop->Place() ? backdrop->Place()->below<HeroFigure>() : nullptr;
    if (figure) figure->Show(EnterStageScript::TemplatesOf(*hero).back());
    if (heroSummary) heroSummary->Initialize(Shared<BaseInformation>(hero));
    const auto item = mode == Mode::Equip ? ItemOf(selectedItemUID) : nullptr;
    if (heroInfoScript && item) heroInfoScript->ShowCompareInformation(hero->id, item);
    else if (heroInfoScript) heroInfoScript->ShowInformation(hero->id);
    std::vector<ITEM_SET> sets;
    for (size_t i = 0; i < equippedSlots.size(); i++) {
        const auto worn = ItemOf(*hero->itemSlots()[i]);
        sets.push_back(worn ? worn->set_type : ITEM_SET::NONE);
        with(equippedSlots[i], [&](ItemSlot& card) {
            card.Initialize(Shared<BaseInformation>(worn));
            card.ShowBadge(mode == Mode::Equip && static_cast<int>(category) == static_cast<int>(i) + 1);
        });
    }
    const auto bonuses = GameDataTable::Instance().GetItemSetCompletes(sets);
    for (size_t i = 0; i < SetLabels.size(); i++) {
        setShown(SetLabels[i], i < bonuses.size());
        if (i < bonuses.size()) setText(SetLabels[i], ItemSetText(bonuses[i]->SetType));
    }
}

void InventoryScript::SetItemInformation() {
    const auto item = mode == Mode::Equip ? ItemOf(selectedItemUID) : nullptr;
    setShown(itemInfo, item != nullptr);
    if (!item) return;
    if (itemInfo) itemInfo->Initialize(Shared<BaseInformation>(item));
    const bool isWorn = item->equip_char_id != 0;
    setShown(buttonItemEquip, !isWorn);
    setShown(buttonItemUnEquip, isWorn);
    setShown(buttonItemSell, !isWorn);
}

REGISTER(InventoryScript, Component) {
    FIELDS(modes, itemEquipCateToggles, categories, heroInventory, itemInventory, heroPanel, heroInfoScript,
           heroSummary, equippedSlots, SetLabels, itemInfo, buttonItemSell, buttonItemEquip, buttonItemUnEquip,
           heroFusionScript, itemFusionScript, NewHeroObject, NewItemObject, heroes, items);
    OPERATIONS(Initialize, Close, OnMode, OnEquipItemRefresh, OnWornSlot, SelectHero, SelectItem, OnItemEnhancement,
               EquipConfirm, UnEquipConfirm, SellConfirm, OnLeaderChange);
}

} // namespace game
