#pragma once

#include <optional>
#include <string>
#include <vector>

#include "client/data/Enumerations.h"
#include "engine/core/Task.h"

namespace engine {
class Button;
class Label;
class Localized;
class Toggle;
} // namespace engine

namespace game {

class CharacterInformation;
class HeroRuneBatchSellScript;
class HeroRuneFusionScript;
class HeroRunePromoteScript;
class HeroRuneSellScript;
class HeroRuneStatScript;
class InventoryRuneSplitContainer;
class RuneInformation;
class RuneSlot;
class WarningPopupScript;

// The runes of a hero: the two that he wears, and a list of those that nobody wears. Here the player also improves,
// promotes, locks and sells runes. The heroes' screen contains this panel, and sends it "Initialize" and "OnHero" with
// the id of the hero. On a visit to another player nothing can be changed.
class HeroRuneScript : public Component {
public:
    MEMBER_ENUM(Mode, Default, Sell, Enhance); // what a touch on a rune in the list does

    // ---- The hero, the lists, wearing (HeroRuneScript.cpp) ----

    // Set by the template.
    Ref<RuneSlot> EquippedRuneSlot0, EquippedRuneSlot1;
    Ref<Object> LockSlot1; // covers the second slot while it is locked
    Ref<Label> Slot1UnlockCondition;
    Ref<HeroRuneStatScript> Stat;
    std::vector<Ref<Toggle>> MainMenuToggles;
    Ref<Object> RuneTypePage; // has a button for each type, named like Rune1, with a label "Amount"
    Ref<InventoryRuneSplitContainer> RunePage;
    Ref<Object> toTypes; // the button that leads from the list back to the types
    Ref<RuneSlot> EquippedRuneDetail, SelectedRuneDetail, MaterialInfo;
    Ref<Object> EquippedLockState, EquippedUnlockState, SelectedLockState, SelectedUnlockState, SelectedSaleDiabled;
    Ref<Localized> equippedLockCaption, selectedLockCaption; // captions of the lock buttons: lock or unlock
    Ref<Object> SelectedEquipBtn;
    Ref<Label> RuneInventorySize;
    Ref<Object> RuneAmount, VisitModeContainer, RuneCheat;
    std::vector<Ref<Button>> ownerButtons; // disabled on a visit to another player
    Ref<Toggle> ownThings; // on: shows the player's runes; off: shows his heroes
    Ref<Object> SortMenu;
    Ref<Label> SortMenuLabel;
    Ref<Toggle> OrderToggle; // on: descending

    void Initialize(int64_t heroId);
    void OnHero(int64_t heroId);
    void OnTopAgain(); // updates the list of runes after another screen has closed
    void RefreshAll();
    void RefreshEquippedSlots();
    void RefreshInventory(bool keepsChoices);
    void RefreshRuneTypePage();
    void SetRuneInventorySize();
    InventoryRuneSplitContainer* Inventory() const;

    void OnRuneMenuToggle(Toggle* toggle);
    void SelectRuneType(Button* button);
    void OnEquippedSlotSelected(RuneSlot* slot);
    void OnLockedSlot();
    void OnEquippedRuneDetailClose();
    void OnSelectedRuneDetailClose();
    void OnBack();
    void OnEquip();
    void OnUnequip();
    void OnLock(RuneSlot* detail);
    void OnExpandInventory();
    void ShowSortMenu();
    void SelectSortMenu(Button* button); // button: named like Sort_GRADE
    void OnOrderSort();

    void onDisabled() override; // marks all runes as seen

    int64_t heroUID = 0;
    int selectedEquippedSlotIndex = -1; // -1: none
    Mode currentMode = Mode::Default;
    RUNE_TYPE selectedType{};
    std::optional<RUNE_TYPE> listedType; // type of the listed runes; NONE: materials for an enhancement; empty: no list

    // ---- Improving and selling (RuneSelling.cpp) ----

    Ref<HeroRuneFusionScript> RuneFusionScript;
    Ref<HeroRunePromoteScript> RunePromoteScript;
    Ref<HeroRuneSellScript> RuneSellScript;
    Ref<HeroRuneBatchSellScript> RuneBatchSellScript;
    Ref<WarningPopupScript> SaleWarningPopupScript;
    std::vector<int64_t> runeIdListToSell; // in the order in which they were chosen

    void OnEnhanceForEquipped();
    void OnEnhanceForSelected();
    void OnPromoteForEquipped();
    void OnPromoteForSelected();
    void OnCloseEnhancePopUp();
    void OnBatchSell();
    void OnMultipleSell();
    void OnConfirmToMultipleSell();
    void OnCloseSellPopUp();
    void OnSingleSell();
    // Returns whether the rune is so valuable that the player is warned before a sale.
    static bool ShowSaleWarning(const RuneInformation& rune);
    // Asks the player whether to sell the runes, and sells them. Returns false if nothing was sold. With ofAllKinds,
    // the question says that runes of all types are sold.
    Task<bool> Sell(std::vector<int64_t> ids, bool ofAllKinds);

private:
    Shared<CharacterInformation> Hero() const;
    RuneSlot* EquippedSlot(int index) const;
    void SetTargetHero();
    void InitialSelectEquippedSlot();
    void SelectSlot(int index);
    void SetHeroStat();
    void ShowTypes(bool types);
    void PutInFront(const Ref<RuneSlot>& card);
    void ShowLocks();
    void OnListRune(RuneSlot& slot);
    void OnSaleRune(RuneSlot& slot);
    void ShowSale();
    void Enhance(const Ref<RuneSlot>& detail);
    void Promote(const Ref<RuneSlot>& detail);
    Task<> EquipProcess();
    Task<> UnequipProcess();
    Task<> LockProcess(int64_t id);
    Task<> OpenSecondRuneSlot();
    Task<> ExpandRuneSlotProcess();
    Task<> SellPicked(std::vector<int64_t> ids);
    void Begin(Task<> task); // starts a request, if no other one is running

    Running<> work;
};

} // namespace game
