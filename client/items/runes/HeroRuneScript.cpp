#include "client/items/runes/HeroRuneScript.h"

#include <algorithm>
#include <utility>

#include "client/data/Constants.h"
#include "client/data/GameDataTable.h"
#include "client/items/DeveloperPanel.h"
#include "client/items/InventoryRuneSplitContainer.h"
#include "client/items/LockCaption.h"
#include "client/items/MorePlaces.h"
#include "client/items/RuneSlot.h"
#include "client/items/runes/HeroRuneBatchSellScript.h"
#include "client/items/runes/HeroRuneFusionScript.h"
#include "client/items/runes/HeroRunePromoteScript.h"
#include "client/items/runes/HeroRuneSellScript.h"
#include "client/items/runes/HeroRuneStatScript.h"
#include "client/model/Belongings.h"
#include "client/model/HeroNames.h"
#include "client/model/LobbyMenu.h"
#include "client/model/UserDataManager.h"
#include "client/model/requests/ItemRequests.h"
#include "client/records/CharacterInformation.h"
#include "client/records/CharacterStatInfo.h"
#include "client/records/UserInfo.h"
#include "client/settings/PlayerPrefsScript.h"
#include "client/ui/MessageBox.h"
#include "client/ui/UtilPanels.h"
#include "client/ui/WarningPopupScript.h"
#include "engine/base/Format.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/core/Object.h"
#include "engine/widgets/Button.h"
#include "engine/widgets/Localization.h"
#include "engine/widgets/Set.h"
#include "engine/widgets/Toggle.h"

namespace game {

static int64_t idOn(const Ref<RuneSlot>& card) { return card && card->object().isShown() ? card->UID : 0; }
static void show(const Ref<RuneSlot>& card, const Shared<RuneInformation>& rune) {
    setShown(card, rune != nullptr);
    if (card) card->Initialize(Shared<BaseInformation>(rune));
}

Shared<CharacterInformation> HeroRuneScript::Hero() const { return ownHero(heroUID); }
RuneSlot* HeroRuneScript::EquippedSlot(int index) const {
    return index == 0 ? EquippedRuneSlot0.get() : index == 1 ? EquippedRuneSlot1.get() : nullptr;
}

InventoryRuneSplitContainer* HeroRuneScript::Inventory() const { return RunePage.get(); }

// ---- Opening ----

void HeroRuneScript::Initialize(int64_t heroId) {
    heroUID = heroId;
    currentMode = Mode::Default;
    selectedEquippedSlotIndex = -1;
    if (!MainMenuToggles.empty()) with(MainMenuToggles.front(), [](Toggle& toggle) { toggle.setQuietly(true); });
    for (auto& card : {EquippedRuneDetail, SelectedRuneDetail, MaterialInfo}) show(card, nullptr);
    setShown(RuneFusionScript, false);
    setShown(RunePromoteScript, false);
    setShown(RuneSellScript, false);
    setShown(RuneBatchSellScript, false);
    setShown(SortMenu, false);
    SetTargetHero();
    InitialSelectEquippedSlot();
    ShowTypes(true);
    setText(SortMenuLabel, localized("Text_ItemSort_" + enumText(ItemOrder::sortType(ItemOrder::runeSort)) + "_UP"));
    with(OrderToggle, [](Toggle& toggle) { toggle.setQuietly(!ItemOrder::isAscending(ItemOrder::runeDirection)); });

    const bool isVisit = LobbyMenu::bVisitOtherUserMode;
    for (auto& toggle : MainMenuToggles) setEnabled(toggle, !isVisit);
    for (auto& button : ownerButtons) setEnabled(button, !isVisit);
    with(ownThings, [&](Toggle& toggle) {
        toggle.set(!isVisit);
        toggle.object().show(!isVisit);
    });
    if (isVisit) setShown(RuneTypePage, false);
    setShown(RuneAmount, !isVisit);
    setShown(VisitModeContainer, isVisit);
    beginDeveloperPanel(RuneCheat, object(), "cheats/RuneCheat");
}
void HeroRuneScript::RefreshAll() { Initialize(heroUID); }

void HeroRuneScript::OnHero(int64_t heroId) {
    heroUID = heroId;
    OnEquippedRuneDetailClose(); // hides the details of the previous hero's rune
    SetTargetHero();
    InitialSelectEquippedSlot();
    if (!LobbyMenu::bVisitOtherUserMode) with(ownThings, [](Toggle& toggle) { toggle.set(true); }); // shows the runes
}

void HeroRuneScript::OnTopAgain() {
    if (RunePage && RunePage->object().isShown()) RefreshInventory(true);
    else RefreshRuneTypePage();
}

void HeroRuneScript::SetTargetHero() {
    const auto hero = Hero();
    if (!hero) return;
    show(EquippedRuneSlot0, ownRune(hero->runeSlot0));
    show(EquippedRuneSlot1, ownRune(hero->runeSlot1));
    const bool isOwn = !LobbyMenu::bVisitOtherUserMode; // visitors don't see empty slots
    setShown(EquippedRuneSlot0, isOwn || hero->runeSlot0 != 0);
    setShown(EquippedRuneSlot1, isOwn || hero->runeSlot1 != 0);
    setShown(LockSlot1, !hero->IS_SECOND_RUNE_SLOT_OPEN());
    setText(Slot1UnlockCondition, hero->trans_level == 0 ? localized("Text_SecondRuneUnlockCondition")
                                  : isOwn                ? localized("Text_SecondRuneCanUnlock")
                                                         : "");
    SetHeroStat();
}

void HeroRuneScript::InitialSelectEquippedSlot() {
    const auto hero = Hero();
    SelectSlot(!hero ? -1 : hero->runeSlot0 == 0 ? 0 : hero->runeSlot1 == 0 ? 1 : -1);
}
void HeroRuneScript::SelectSlot(int index) {
    selectedEquippedSlotIndex = index;
    for (int i = 0; i < 2; i++)
        if (RuneSlot* slot = EquippedSlot(i)) slot->ShowSelectMarker(0, i == index);
    setShown(SelectedEquipBtn, index >= 0);
    SetHeroStat();
}

// Shows the hero's stats. If a rune is chosen in the list, also shows what they would be with this rune in the chosen
// slot.
void HeroRuneScript::SetHeroStat() {
    const auto hero = Hero();
    if (!hero || !Stat) return;
    const int64_t chosen = idOn(SelectedRuneDetail);
    if (selectedEquippedSlotIndex < 0 || !chosen) return Stat->Initialize(*hero, *hero->STAT(), nullptr);
    std::array<int64_t, 6> items;
    std::array<int64_t, 2> runes = {hero->runeSlot0, hero->runeSlot1};
    for (size_t i = 0; i < items.size(); i++) items[i] = *hero->itemSlots()[i];
    runes[static_cast<size_t>(selectedEquippedSlotIndex)] = chosen;
    const auto next = hero->GetStat(items, runes);
    Stat->Initialize(*hero, *hero->STAT(), next.get());
}

void HeroRuneScript::RefreshEquippedSlots() {
    SetTargetHero();
    if (const int64_t id = idOn(EquippedRuneDetail)) show(EquippedRuneDetail, ownRune(id));
    SelectSlot(selectedEquippedSlotIndex);
}

// ---- The types and the list ----

void HeroRuneScript::ShowTypes(bool types) {
    setShown(RuneTypePage, types);
    setShown(RunePage, !types);
    setShown(toTypes, !types);
    if (types) RefreshRuneTypePage();
}

void HeroRuneScript::RefreshRuneTypePage() {
    const auto& runes = *user().runeInfo;
    for (int type = static_cast<int>(RUNE_TYPE::Rune1); RuneTypePage && type <= static_cast<int>(RUNE_TYPE::Rune10);
         type++) {
        Object* button = RuneTypePage->find(enumText(static_cast<RUNE_TYPE>(type)));
        Object* label = button ? button->find("Amount") : nullptr;
        const auto amount = std::ranges::count_if(runes, [&](auto& entry) {
            return entry.second->equip_char_id == 0 && static_cast<int>(entry.second->itemType) == type;
        });
        if (label) setText(Ref<Label>(label->component<Label>()), std::to_string(amount));
    }
    SetRuneInventorySize();
}

void HeroRuneScript::SetRuneInventorySize() {
    const auto& player = user();
    const auto amount =
        std::ranges::count_if(*player.runeInfo, [](auto& entry) { return entry.second->equip_char_id == 0; });
    setText(RuneInventorySize, format("{0}/{1}", static_cast<int>(amount), player.userinfo->RUNE_SLOTS()));
}

void HeroRuneScript::OnRuneMenuToggle(Toggle* toggle) {
    if (toggle->isOn() && !LobbyMenu::bVisitOtherUserMode) ShowTypes(true);
}
void HeroRuneScript::SelectRuneType(Button* button) {
    const auto type = tryEnum<RUNE_TYPE>(button->object().name());
    if (!type) return;
    selectedType = *type;
    ShowTypes(false);
    RefreshInventory(true); // true: runes of other types stay chosen for the sale
}

void HeroRuneScript::RefreshInventory(bool keepsChoices) {
    if (!RunePage) return;
    const int64_t target = RuneFusionScript ? RuneFusionScript->TargetId() : 0;
    std::vector<Shared<RuneInformation>> runes;
    for (auto& [id, rune] : *user().runeInfo) {
        const bool isWanted = currentMode == Mode::Enhance ? id != target : rune->itemType == selectedType;
        if (rune->equip_char_id == 0 && isWanted && (currentMode == Mode::Default || !rune->is_lock))
            runes.push_back(rune);
    }
    std::vector<int64_t> kept;
    if (keepsChoices && currentMode == Mode::Sell) kept = runeIdListToSell;
    else if (keepsChoices && currentMode == Mode::Enhance) kept = RuneFusionScript->MaterialIds();
    else if (keepsChoices && idOn(SelectedRuneDetail)) kept = {idOn(SelectedRuneDetail)};
    const RUNE_TYPE listed = currentMode == Mode::Enhance ? RUNE_TYPE::NONE : selectedType;
    // If the list had the same type before, it keeps its scroll position.
    const bool isSameList = std::exchange(listedType, listed) == listed;
    RunePage->picksForUse = currentMode != Mode::Default;
    RunePage->Initialze(0, std::move(runes), kept, tied([this](RuneSlot& slot) { OnListRune(slot); }), isSameList);
    if (const int64_t id = idOn(SelectedRuneDetail)) show(SelectedRuneDetail, ownRune(id));
    RefreshRuneTypePage();
}

void HeroRuneScript::OnListRune(RuneSlot& slot) {
    if (currentMode == Mode::Sell) return OnSaleRune(slot);
    if (currentMode == Mode::Enhance) return RuneFusionScript->OnListed(slot.CurrentInfo());
    if (const int64_t old = idOn(SelectedRuneDetail)) RunePage->SelectItem(old, false);
    const auto rune = slot.CurrentInfo();
    RunePage->SelectItem(rune->id, true);
    show(SelectedRuneDetail, rune);
    PutInFront(SelectedRuneDetail);
    ShowLocks();
    SetHeroStat();
}

// Makes only `card` visible, since SelectedRuneDetail and EquippedRuneDetail lie at the same position. If `card` is
// empty, the other one becomes visible again.
void HeroRuneScript::PutInFront(const Ref<RuneSlot>& card) {
    for (auto& one : {SelectedRuneDetail, EquippedRuneDetail})
        if (Widget* whole = one ? one->object().component<Widget>() : nullptr)
            whole->setAlpha(one == card || !idOn(card) ? 1 : 0);
}

void HeroRuneScript::OnSelectedRuneDetailClose() {
    if (const int64_t id = idOn(SelectedRuneDetail); id && RunePage) RunePage->SelectItem(id, false);
    show(SelectedRuneDetail, nullptr);
    PutInFront(SelectedRuneDetail);
    SetHeroStat();
}

void HeroRuneScript::onDisabled() {
    if (LobbyMenu::bVisitOtherUserMode || !UserDataManager::Instance) return;
    for (auto& [id, rune] : *user().runeInfo) rune->bNewItem = false;
}

// ---- The slots of the hero ----

void HeroRuneScript::OnEquippedSlotSelected(RuneSlot* slot) {
    if (currentMode != Mode::Default) return;
    const auto hero = Hero();
    const int index = slot == EquippedRuneSlot1.get() ? 1 : 0;
    if (!hero) return;
    if (index == 1 && !hero->IS_SECOND_RUNE_SLOT_OPEN()) return OnLockedSlot();
    SelectSlot(index);
    const auto rune = ownRune(*hero->runeSlots()[static_cast<size_t>(index)]);
    if (!rune && !LobbyMenu::bVisitOtherUserMode)
        with(ownThings, [](Toggle& toggle) { toggle.set(true); }); // shows the runes in place of the heroes
    show(EquippedRuneDetail, rune);
    PutInFront(EquippedRuneDetail);
    ShowLocks();
}

void HeroRuneScript::OnLockedSlot() {
    const auto hero = Hero();
    if (!hero || LobbyMenu::bVisitOtherUserMode) return;
    if (hero->trans_level != 0) Begin(OpenSecondRuneSlot());
    else MessageBox::Tell("Text_MustBeTranscendedToUnlockSecondRune");
}

void HeroRuneScript::OnEquippedRuneDetailClose() {
    show(EquippedRuneDetail, nullptr);
    PutInFront(EquippedRuneDetail);
    SelectSlot(-1);
}

void HeroRuneScript::ShowLocks() {
    const auto worn = ownRune(idOn(EquippedRuneDetail)), chosen = ownRune(idOn(SelectedRuneDetail));
    setShown(EquippedLockState, worn && worn->is_lock);
    setShown(EquippedUnlockState, worn && !worn->is_lock);
    setShown(SelectedLockState, chosen && chosen->is_lock);
    setShown(SelectedUnlockState, chosen && !chosen->is_lock);
    setShown(SelectedSaleDiabled, chosen && chosen->is_lock);
    showLockCaption(equippedLockCaption, worn && worn->is_lock);
    showLockCaption(selectedLockCaption, chosen && chosen->is_lock);
}

void HeroRuneScript::OnBack() {
    if (currentMode == Mode::Sell) return OnCloseSellPopUp();
    if (currentMode == Mode::Enhance) return OnCloseEnhancePopUp();
    OnSelectedRuneDetailClose();
    ShowTypes(true);
}

// ---- Wearing ----

void HeroRuneScript::Begin(Task<> task) {
    if (!work.isRunning() && !LobbyMenu::bVisitOtherUserMode) work = start(std::move(task));
}

void HeroRuneScript::OnEquip() { Begin(EquipProcess()); }
void HeroRuneScript::OnUnequip() { Begin(UnequipProcess()); }
void HeroRuneScript::OnLock(RuneSlot* detail) { Begin(LockProcess(detail->UID)); }
void HeroRuneScript::OnExpandInventory() { Begin(ExpandRuneSlotProcess()); }

static BoxText plain(std::string text) { return {.text = std::move(text), .bNoLocalization = true}; }

Task<> HeroRuneScript::EquipProcess() {
    const auto hero = Hero();
    const auto rune = ownRune(idOn(SelectedRuneDetail));
    const int slot = selectedEquippedSlotIndex;
    if (!hero || !rune || slot < 0) co_return;
    const auto other = ownRune(*hero->runeSlots()[slot == 0 ? 1 : 0]);
    if (other && other->itemType == rune->itemType) {
        co_await MessageBox::Tell("Text_Rune_CannotEquipeSameTypeRune");
        co_return;
    }
    if (!co_await MessageBox::Confirm(localized("Text_ConfirmEquipRune", slot + 1, rune->UNEQUIP_PRICE()))) co_return;
    if (const auto worn = ownRune(*hero->runeSlots()[static_cast<size_t>(slot)])) {
        if (worn->is_lock) {
            co_await MessageBox::Tell("Text_OriginalEquippedRuneIsLocked");
            co_return;
        }
        if (!co_await MessageBox::Confirm(
                localized("Text_OriginalEquippedRuneWillDisappearWarning", worn->RUNE_NAME(), shortNameOf(*hero))))
            co_return;
    }
    {
        BusySign busy;
        co_await user().items().EquipRuneTo(hero->id, rune->id, slot);
    }
    const auto now = ownRune(rune->id);
    if (now && now->equip_char_id == heroUID) RefreshAll();
    else RefreshInventory(true);
}

Task<> HeroRuneScript::UnequipProcess() {
    auto& player = user();
    const auto rune = ownRune(idOn(EquippedRuneDetail));
    if (!rune) co_return;
    const int price = rune->UNEQUIP_PRICE();
    if (!co_await MessageBox::Confirm(plain(format(localized("Text_ConfirmUnequipRune"), price)))) co_return;
    if (player.userinfo->soulcoin < price) {
        co_await MessageBox::Tell("Text_CrystalShop_NotEnoughSoulCoin");
        co_return;
    }
    {
        BusySign busy;
        co_await player.items().UnequipRune(rune->id);
    }
    SetTargetHero();
    if (const auto now = ownRune(rune->id); now && now->equip_char_id != 0) co_return; // the request was refused
    OnEquippedRuneDetailClose();
    InitialSelectEquippedSlot();
    RefreshRuneTypePage();
    RefreshInventory(false);
}

Task<> HeroRuneScript::LockProcess(int64_t id) {
    const auto rune = ownRune(id);
    if (!rune) co_return;
    const bool wanted = !rune->is_lock;
    if (!wanted && !co_await MessageBox::Confirm("Text_ConfirmUnlockRune")) co_return;
    co_await user().items().LockRune(id, wanted);
    RefreshEquippedSlots();
    RefreshInventory(true);
    ShowLocks();
}

Task<> HeroRuneScript::OpenSecondRuneSlot() {
    auto& player = user();
    constexpr int price = Constants::SECOND_RUNE_SLOT_OPEN_COST;
    if (!co_await MessageBox::Confirm(plain(format(localized("Text_Open_SecondRuneSlot"), price)))) co_return;
    if (player.userinfo->cash < price) {
        co_await MessageBox::Tell("Text_Rune_NotEnoughCashToUnlockSlot");
        co_return;
    }
    bool isOpen = false;
    {
        BusySign busy;
        isOpen = co_await player.items().OpenRuneSlot(heroUID, 1);
    }
    SetTargetHero();
    if (isOpen && EquippedRuneSlot1) OnEquippedSlotSelected(EquippedRuneSlot1.get());
}

Task<> HeroRuneScript::ExpandRuneSlotProcess() {
    if (co_await BuyPlaces(SLOT_TYPE::RUNE)) SetRuneInventorySize();
}

// ---- Sorting ----

void HeroRuneScript::ShowSortMenu() {
    if (SortMenu) SortMenu->show(!SortMenu->isShown());
}
void HeroRuneScript::SelectSortMenu(Button* button) {
    const std::string key = split(button->object().name(), '_').at(1);
    PlayerPrefsScript::SetString(ItemOrder::runeSort, key);
    setShown(SortMenu, false);
    setText(SortMenuLabel, localized("Text_ItemSort_" + key + "_UP"));
    RefreshInventory(true);
}
void HeroRuneScript::OnOrderSort() {
    ItemOrder::switchDirection(ItemOrder::runeDirection);
    with(OrderToggle, [](Toggle& toggle) { toggle.setQuietly(!ItemOrder::isAscending(ItemOrder::runeDirection)); });
    RefreshInventory(true);
}

REGISTER(HeroRuneScript, Component) {
    FIELDS(EquippedRuneSlot0, EquippedRuneSlot1, LockSlot1, Slot1UnlockCondition, Stat, MainMenuToggles, RuneTypePage,
           RunePage, toTypes, EquippedRuneDetail, SelectedRuneDetail, MaterialInfo, EquippedLockState,
           EquippedUnlockState, SelectedLockState, SelectedUnlockState, SelectedSaleDiabled, equippedLockCaption,
           selectedLockCaption, SelectedEquipBtn, RuneInventorySize, RuneAmount, VisitModeContainer, ownerButtons,
           ownThings, SortMenu, SortMenuLabel, OrderToggle, RuneFusionScript, RunePromoteScript, RuneSellScript,
           RuneBatchSellScript, SaleWarningPopupScript);
    OPERATIONS(Initialize, OnHero, OnTopAgain, OnRuneMenuToggle, SelectRuneType, OnEquippedSlotSelected, OnLockedSlot,
               OnEquippedRuneDetailClose, OnSelectedRuneDetailClose, OnBack, OnEquip, OnUnequip, OnLock,
               OnExpandInventory, ShowSortMenu, SelectSortMenu, OnOrderSort, OnEnhanceForEquipped, OnEnhanceForSelected,
               OnPromoteForEquipped, OnPromoteForSelected, OnCloseEnhancePopUp, OnBatchSell, OnMultipleSell,
               OnConfirmToMultipleSell, OnCloseSellPopUp, OnSingleSell);
}

} // namespace game
