#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "client/data/Enumerations.h"
#include "client/items/InventoryItemSplitContainer.h"
#include "engine/core/Task.h"

namespace engine {
class Button;
class Label;
class Localized;
class Toggle;
} // namespace engine

namespace game {

class CharacterInformation;
class GrinderScript;
class GrinderSlot;
class HeroItemFusionScript;
class HeroItemOptionChangeScript;
class HeroItemSellScript;
class HeroItemStatScript;
class ItemSlot;
class WarningPopupScript;
struct SlotsData;

// The equipment of a hero: the six items that he wears, and a list of those that nobody wears. Here the player also
// improves, grinds, locks and sells items. The heroes' screen and BattleEquipmentScript contain this panel, and send it
// "Initialize" and "OnHero" with the id of the hero. The functions are in several source files, which are named in the
// headings below.
//
// Everything shown comes from the player's data, and is read again after each request. On a visit to another player
// nothing can be changed.
class HeroEquipmentScript : public Component {
public:
    MEMBER_ENUM(MenuMode, ITEM, SET, GRINDER, GRINDING, ITEMSALE); // GRINDING: the grinding panel is open

    // ---- Menus, lists, wearing items (HeroEquipmentScript.cpp) ----

    // Set by the template. The buttons of the two menus are named like the types (SWORD) or the sets (SetATK), and have
    // a label "Amount".
    Ref<Object> equipmentMenuContainer, setMenuContainer;
    Ref<InventoryItemSplitContainer> itemInventory;
    std::vector<Ref<ItemSlot>> equippedSlots; // the hero's items, in the order of CharacterInformation::itemSlots()
    std::vector<Ref<Toggle>> mainMenuToggles; // tabs: by type, by set, grinders
    Ref<Object> itemMenuBackBtn, mainMenuBtnContainer, subMenuBtnContainer, amountBG;
    Ref<Label> amountLabel, AmountLabel; // for example "12/150" and "Items"
    Ref<Label> grindingLabel; // shown in place of the menus while the grinding panel is open
    // currentItemSlot: the item chosen in the list. equipItemSlot: the item chosen among those that the hero wears.
    Ref<ItemSlot> currentItemSlot, equipItemSlot, materialInfo;
    Ref<GrinderSlot> CurrentGrinderSlot;
    Ref<HeroItemStatScript> heroItemStatScript;
    Ref<Object> visitModeContainer, itemCheatScript;
    std::vector<Ref<Button>> ownerButtons; // disabled on a visit to another player
    Ref<Toggle> ownThings; // on: shows the player's items; off: shows his heroes

    MenuMode CurrentMode = MenuMode::ITEM;
    int64_t selectedItemUID = 0, selectedHeroUID = 0, selectedGrinderUID = 0; // 0: none
    // Type of the listed items; NONE: all. After an enhancement, the list shows this type again.
    ITEM_TYPE currentItemType{};
    ITEM_SET currentItemSet{}, currentGrinderSet{};

    void Initialize(int64_t selectedHeroUID);
    void OnHero(int64_t selectedHeroUID);
    void OnTopAgain(); // updates the list of items after another screen has closed
    void AccessRefreshItem();
    void OnEquipMenuToggle(Toggle* toggle);
    void OnSetMenuToggle(Toggle* toggle);
    void OnEquipmentMenu(Button* btn); // btn: named like an item type, for example SWORD
    void OnEquipmentMenu_type(ITEM_TYPE type);
    void OnEquipmentEmptyMenu(Button* btn); // btn: an empty slot of the hero, named like Sword_Place
    void OnSetMenu(Button* btn);
    void OnBackToMainMenu();
    void OnItem(ItemSlot* slot);
    void OnEquipSlot(ItemSlot* slot);
    void OnCloseEquipInfo();
    void CloseSelectedWindow();
    void EquipConfirm();
    void UnEquipConfirm();

    void RefreshItem(ITEM_TYPE item_type, ITEM_SET set_type, bool ScorllViewFix);
    void RefreshEquipSlots();
    void RefreshHeroStatWithCurrentSelectedItem();
    ItemSlot* FindEquipSlot(int64_t uID) const;
    void InitializeEquipAmounts();
    void InitializeSetAmounts();
    void UpdateAllItemAmount();

    // ---- Selling, locks, sorting (EquipmentSelling.cpp) ----

    Ref<WarningPopupScript> SaleWarningPopupScript;
    Ref<HeroItemSellScript> heroItemSellScript;
    Ref<Object> SeletSaleBtnOn, SeletSaleBtnOff;
    Ref<Object> sellDisable, optionChangeDisable, optionChangeDisableForEquipped; // cover buttons that can't be used
    // Lock icons: "select" for the item in currentItemSlot, "using" for the item in equipItemSlot.
    Ref<Object> selectLocked, selectUnlocked, usingLocked, usingUnlocked;
    Ref<Localized> SelectedItemLockButtonLabel, usingLockCaption; // captions of the lock buttons: lock or unlock
    Ref<Object> sortMenuBtnContainer, sortMenu, sortMenu_Grinder;
    Ref<Label> sortMenuLabel;
    Ref<Toggle> orderToggle; // on: descending

    bool bItemSaleMode = false; // true: the player touches items to choose them for a sale
    std::vector<int64_t> selectedSellItemIDs, selectedSellGrinderIDs; // in the order in which they were chosen

    void PressSaleSaleOnBtn();
    void PressSaleSaleOffBtn();
    void SellConfirm();
    std::string SellItemCheck() const; // names of the valuable items among those to be sold
    Task<> SellProcess();
    void ItemSellInfoExit();
    void SetItemLock(bool bActive, bool isMaxLevel);
    void SetUsingItemLock(ItemSlot* itemSlot);
    void OnItemLock();
    void OnUsingItemLock();
    void ShowSortMenu();
    void SelectSortMenu(Button* button); // button: named like Sort_STAR
    void OnOrderSort(Toggle* toggle);
    void OnRefreshItems();
    void OnRefreshGrinders();

    // ---- Grinders, more slots, improving (EquipmentGrinders.cpp) ----

    Ref<GrinderScript> grinderScript;
    Ref<HeroItemFusionScript> heroItemFusionScript;
    Ref<HeroItemOptionChangeScript> OptionChagePopup;
    bool bFusionMode = false; // true: an item is being enhanced, and the list shows possible materials
    int64_t fusionItemUID = 0;

    void OnGrinderToggle(Toggle* toggle);
    void ShowGrinders();
    void RefreshGrinder(ITEM_SET set_type, bool ScorllViewFix);
    void OnGrinder(GrinderSlot* slot);
    void OpenGrinderSet(ITEM_SET set);
    void OnGrinding(ItemSlot* slot);
    void CloseSelectedGrinderWindow();
    void SellGrinderConfirm();
    std::string SellGrinderCheck() const;
    Task<> SellGrinderProcess();
    void GrinderSellInfoExit();
    void OnItemExpandItemSlot();
    void OnOptionChange();
    void OnOptionChangeForEquipped();
    void RefreshAfterOptionChange(bool forEquipped);
    void OnFusionForInv();
    void OnFusionForEquip();
    void OpenFusionWindow();
    void OnCloseFusionInfo();

private:
    Shared<CharacterInformation> Hero() const;
    bool IsInGrinders() const { return CurrentMode == MenuMode::GRINDER || CurrentMode == MenuMode::GRINDING; }
    void ShowStats(const Shared<NewItemInformation>& preview);
    void OpenMenu(MenuMode mode);
    static void ShowChosen(const Ref<Object>& menu, std::string_view name); // highlights the button with this name
    void ListAll();
    void LeaveList();
    void LeaveGrinding();
    void LeaveSale();
    Task<> EquipProcess();
    Task<> UnEquipProcess();

    void ShowSale();
    void ShowGrinderSale();
    void RefreshList(bool ScorllViewFix);
    void ShowSortLabel(const std::string& sortName);
    void ShowLockOf(int64_t id);
    Task<> LockProcess(int64_t id);
    Task<bool> MaySell(std::string firstWarning, std::string question, std::string title);

    Task<> ExpandProcess(SLOT_TYPE type);
    void ChangeOptions(int64_t id);

    ITEM_TYPE listedType{}; // type that the list shows now; during an enhancement, the type of the materials
    ITEM_SET listedSet{};
    bool isEquipping = false, isLocking = false, isSelling = false, bExpandGrinderProcessing = false;
};

} // namespace game
