#pragma once

#include <string>
#include <vector>

#include "client/data/Enumerations.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class Toggle;
} // namespace engine

namespace game {

class CharacterInformation;
class FusionScript;
class HeroInformationScript;
class HeroInventoryDoc;
class HeroSlot;
class InventorySplitContainer;
class ItemSlot;
class NewItemInformation;
class Party;

// The oldest inventory screen of the game, with heroes and items on one screen. Only developers can open it, from the
// console. The functions are in several source files, which are named in the headings below.
class InventoryScript : public Component {
public:
    // In the modes Fusion and Awakening, touched heroes go to heroFusionScript. In the mode Items, touched items go to
    // itemFusionScript.
    MEMBER_ENUM(Mode, Information, Equip, Fusion, Awakening, Items);

    // ---- Modes and lists (InventoryScript.cpp) ----

    // Set by the template.
    std::vector<Ref<Toggle>> modes; // tabs, named like the Mode that they open
    std::vector<Ref<Toggle>> itemEquipCateToggles; // tabs, named like an item type: SWORD
    Ref<Object> categories;
    Ref<HeroInventoryDoc> heroInventory;
    Ref<InventorySplitContainer> itemInventory;
    Ref<Object> heroPanel; // the chosen hero, his values and what he wears
    Ref<HeroInformationScript> heroInfoScript;
    Ref<HeroSlot> heroSummary;
    std::vector<Ref<ItemSlot>> equippedSlots; // one for each type of item
    std::vector<Ref<Label>> SetLabels;
    Ref<ItemSlot> itemInfo; // the chosen item
    Ref<Object> buttonItemSell, buttonItemEquip, buttonItemUnEquip;
    Ref<FusionScript> heroFusionScript, itemFusionScript;
    Ref<Object> NewHeroObject, NewItemObject;
    Ref<Object> heroes, items; // the two lists, of which one is shown

    Mode mode = Mode::Information;
    int64_t selectedCharacterUID = 0, selectedItemUID = 0; // 0: none

    void Initialize() { OpenInventory(Mode::Information); }
    void OpenInventory(Mode first);
    void Close();
    void OnMode(Toggle* toggle);
    void OnEquipItemRefresh(Toggle* toggle);
    void OnWornSlot(ItemSlot* slot); // lists the items that fit into this slot
    void SelectHero(HeroSlot* card);
    void SelectItem(ItemSlot* card);
    void OnItemEnhancement();

    void RefreshHeroInventory();
    void RefreshItemInventory();
    void ShowMarks(); // marks the chosen heroes and items in both lists
    void SetHeroInformation();
    void SetItemInformation();
    bool IsSelected(int64_t itemUID, bool bFusionSelected) const; // bFusionSelected: whether the item is a material
    bool IsEquipped(int64_t itemUID, bool bOtherEquip) const; // bOtherEquip: worn by a hero other than the chosen one

    // ---- Requests (InventoryActions.cpp) ----

    void EquipConfirm();
    void UnEquipConfirm();
    void SellConfirm();
    void OnLeaderChange();
    static void SetLeaderDefault(Party& party);

private:
    FusionScript* Panel() const; // the FusionScript that the present mode uses, or null
    void SetMode(Mode next);
    void ChooseItem(int64_t id);
    Shared<CharacterInformation> Hero() const;
    static Shared<NewItemInformation> ItemOf(int64_t id);
    std::vector<Shared<NewItemInformation>> ListedItems() const;

    void Begin(Task<> task); // starts a request, if no other one is running
    Task<> EquipProcess();
    Task<> UnequipProcess();
    Task<> SellProcess();
    Task<> LeaderProcess(int64_t id);
    Task<> UnRegPartyProcess(int64_t id);

    ITEM_TYPE category = ITEM_TYPE::SWORD;
    Running<> work;
};

} // namespace game
