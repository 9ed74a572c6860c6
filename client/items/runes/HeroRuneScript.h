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

// The two runes of a hero, and the unused ones. From here the player improves, promotes, locks and sells them. The
// screen around it sends "Initialize" and "OnHero" with the id of the hero. During a visit it only shows.
class HeroRuneScript : public Component {
public:
    MEMBER_ENUM(Mode, Default, Sell, Enhance); // what a touch on a rune of the list does

    // ---- The hero, the lists, wearing (HeroRuneScript.cpp) ----

    // Set by the template.
    Ref<RuneSlot> EquippedRuneSlot0, EquippedRuneSlot1;
    Ref<Object> LockSlot1; // over the second place while it is locked
    Ref<Label> Slot1UnlockCondition;
    Ref<HeroRuneStatScript> Stat;
    std::vector<Ref<Toggle>> MainMenuToggles;
    Ref<Object> RuneTypePage; // a button for each type, named like it, with a label "Amount"
    Ref<InventoryRuneSplitContainer> RunePage;
    Ref<Object> toTypes; // the way back from the list
    Ref<RuneSlot> EquippedRuneDetail, SelectedRuneDetail, MaterialInfo;
    Ref<Object> EquippedLockState, EquippedUnlockState, SelectedLockState, SelectedUnlockState, SelectedSaleDiabled;
    Ref<Localized> equippedLockCaption, selectedLockCaption; // what a touch on their locks does
    Ref<Object> SelectedEquipBtn;
    Ref<Label> RuneInventorySize;
    Ref<Object> RuneAmount, VisitModeContainer, RuneCheat;
    std::vector<Ref<Button>> ownerButtons; // do nothing during a visit
    Ref<Toggle> ownThings; // shows the player's runes in place of the heroes; off during a visit
    Ref<Object> SortMenu;
    Ref<Label> SortMenuLabel;
    Ref<Toggle> OrderToggle; // on: descending

    void Initialize(int64_t heroId);
    void OnHero(int64_t heroId);
    void OnTopAgain(); // the player may have got more runes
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
    void SelectSortMenu(Button* button); // named like Sort_GRADE
    void OnOrderSort();

    void onDisabled() override; // the player has seen the new ones

    int64_t heroUID = 0;
    int selectedEquippedSlotIndex = -1; // -1: none
    Mode currentMode = Mode::Default;
    RUNE_TYPE selectedType{};
    std::optional<RUNE_TYPE> listedType; // NONE: the materials of an enhancement

    // ---- Improving and selling (RuneSelling.cpp) ----

    Ref<HeroRuneFusionScript> RuneFusionScript;
    Ref<HeroRunePromoteScript> RunePromoteScript;
    Ref<HeroRuneSellScript> RuneSellScript;
    Ref<HeroRuneBatchSellScript> RuneBatchSellScript;
    Ref<WarningPopupScript> SaleWarningPopupScript;
    std::vector<int64_t> runeIdListToSell; // in the order of the touches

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
    static bool ShowSaleWarning(const RuneInformation& rune); // it is valuable
    // Asks, twice if something valuable is among them, and sells. Returns false if nothing was sold. The list that the player
    // sees has one kind: a sale that is not limited to it says so.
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
    void Begin(Task<> task); // one at a time

    Running<> work;
};

} // namespace game
