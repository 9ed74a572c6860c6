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

// Dresses a hero: the six things that he wears, and the unused ones. From here the player improves, grinds, locks and
// sells them. It stands in the hub of heroes and in the equipment screen of battles, which send it "Initialize" and
// "OnHero" with the id of the hero. One source for each heading.
//
// Everything shown comes from the player's data and is read anew after each request. During a visit it only shows.
class HeroEquipmentScript : public Component {
public:
    MEMBER_ENUM(MenuMode, ITEM, SET, GRINDER, GRINDING, ITEMSALE); // GRINDING: the grinding panel is open

    // ---- Menus, lists, dressing (HeroEquipmentScript.cpp) ----

    // Set by the template. Of the two menus, the buttons are named like the types or sets; each has a label "Amount".
    Ref<Object> equipmentMenuContainer, setMenuContainer;
    Ref<InventoryItemSplitContainer> itemInventory;
    std::vector<Ref<ItemSlot>> equippedSlots; // by slot of the hero
    std::vector<Ref<Toggle>> mainMenuToggles; // types, sets, grinders
    Ref<Object> itemMenuBackBtn, mainMenuBtnContainer, subMenuBtnContainer, amountBG;
    Ref<Label> amountLabel, AmountLabel; // "12/150", and of what
    Ref<Label> grindingLabel; // in place of the menus while an item is ground: whose stones are listed
    Ref<ItemSlot> currentItemSlot, equipItemSlot, materialInfo; // chosen in the list; chosen on the hero; added last
    Ref<GrinderSlot> CurrentGrinderSlot;
    Ref<HeroItemStatScript> heroItemStatScript;
    Ref<Object> visitModeContainer, itemCheatScript;
    std::vector<Ref<Button>> ownerButtons; // do nothing during a visit
    Ref<Toggle> ownThings; // shows the player's things in place of the heroes; off during a visit

    MenuMode CurrentMode = MenuMode::ITEM;
    int64_t selectedItemUID = 0, selectedHeroUID = 0, selectedGrinderUID = 0; // 0: none
    ITEM_TYPE currentItemType{}; // what the list shows, or will show again after an enhancement; NONE: all
    ITEM_SET currentItemSet{}, currentGrinderSet{};

    void Initialize(int64_t selectedHeroUID);
    void OnHero(int64_t selectedHeroUID);
    void OnTopAgain(); // the player may have got more things
    void AccessRefreshItem();
    void OnEquipMenuToggle(Toggle* toggle);
    void OnSetMenuToggle(Toggle* toggle);
    void OnEquipmentMenu(Button* btn); // its name is the type
    void OnEquipmentMenu_type(ITEM_TYPE type);
    void OnEquipmentEmptyMenu(Button* btn); // an empty place of the hero; its name begins with the type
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
    Ref<Object> sellDisable, optionChangeDisable, optionChangeDisableForEquipped; // over buttons that do not work
    Ref<Object> selectLocked, selectUnlocked, usingLocked, usingUnlocked; // marks of both chosen items
    Ref<Localized> SelectedItemLockButtonLabel, usingLockCaption; // what a touch on their locks does
    Ref<Object> sortMenuBtnContainer, sortMenu, sortMenu_Grinder;
    Ref<Label> sortMenuLabel;
    Ref<Toggle> orderToggle; // on: descending

    bool bItemSaleMode = false; // touches choose for a sale
    std::vector<int64_t> selectedSellItemIDs, selectedSellGrinderIDs; // in the order of the touches

    void PressSaleSaleOnBtn();
    void PressSaleSaleOffBtn();
    void SellConfirm();
    std::string SellItemCheck() const; // names what is valuable among them
    Task<> SellProcess();
    void ItemSellInfoExit();
    void SetItemLock(bool bActive, bool isMaxLevel);
    void SetUsingItemLock(ItemSlot* itemSlot);
    void OnItemLock();
    void OnUsingItemLock();
    void ShowSortMenu();
    void SelectSortMenu(Button* button); // named like Sort_STAR
    void OnOrderSort(Toggle* toggle);
    void OnRefreshItems();
    void OnRefreshGrinders();

    // ---- Grinders, more places, improving (EquipmentGrinders.cpp) ----

    Ref<GrinderScript> grinderScript;
    Ref<HeroItemFusionScript> heroItemFusionScript;
    Ref<HeroItemOptionChangeScript> OptionChagePopup;
    bool bFusionMode = false; // the list offers materials
    int64_t fusionItemUID = 0;

    void OnGrinderToggle(Toggle* toggle);
    void ShowGrinders(); // the screen around opens here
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
    static void ShowChosen(const Ref<Object>& menu, std::string_view name); // lights the kind that the list shows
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
    Task<bool> MaySell(std::string firstWarning, std::string warning, std::string title, int price);

    Task<> ExpandProcess(SLOT_TYPE type);
    void ChangeOptions(int64_t id);

    ITEM_TYPE listedType{}; // what the list shows now, also among the materials
    ITEM_SET listedSet{};
    bool isEquipping = false, isLocking = false, isSelling = false, bExpandGrinderProcessing = false;
};

} // namespace game
