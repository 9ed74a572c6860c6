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

// The first inventory of the game: heroes and items on one screen. Players have the hub of heroes instead; developers open
// this one from the console. One source for each heading.
class InventoryScript : public Component {
public:
    // Fusion and Awakening feed the panel with heroes, Items the other one with items.
    MEMBER_ENUM(Mode, Information, Equip, Fusion, Awakening, Items);

    // ---- Modes and lists (InventoryScript.cpp) ----

    // Set by the template.
    std::vector<Ref<Toggle>> modes; // named like the modes
    std::vector<Ref<Toggle>> itemEquipCateToggles; // named like the types of items
    Ref<Object> categories;
    Ref<HeroInventoryDoc> heroInventory;
    Ref<InventorySplitContainer> itemInventory;
    Ref<Object> heroPanel; // the chosen hero, his values and what he wears
    Ref<HeroInformationScript> heroInfoScript;
    Ref<HeroSlot> heroSummary;
    std::vector<Ref<ItemSlot>> equippedSlots; // by type
    std::vector<Ref<Label>> SetLabels;
    Ref<ItemSlot> itemInfo; // the chosen item
    Ref<Object> buttonItemSell, buttonItemEquip, buttonItemUnEquip;
    Ref<FusionScript> heroFusionScript, itemFusionScript;
    Ref<Object> NewHeroObject, NewItemObject;
    Ref<Object> heroes, items; // the two lists

    Mode mode = Mode::Information;
    int64_t selectedCharacterUID = 0, selectedItemUID = 0; // 0: none

    void Initialize() { OpenInventory(Mode::Information); }
    void OpenInventory(Mode first);
    void Close();
    void OnMode(Toggle* toggle);
    void OnEquipItemRefresh(Toggle* toggle);
    void OnWornSlot(ItemSlot* slot); // lists what could be worn there
    void SelectHero(HeroSlot* card);
    void SelectItem(ItemSlot* card);
    void OnItemEnhancement();

    void RefreshHeroInventory();
    void RefreshItemInventory();
    void ShowMarks(); // of both lists
    void SetHeroInformation();
    void SetItemInformation();
    bool IsSelected(int64_t itemUID, bool bFusionSelected) const; // as a material with bFusionSelected
    bool IsEquipped(int64_t itemUID, bool bOtherEquip) const; // by another hero with bOtherEquip

    // ---- What the server is asked for (InventoryActions.cpp) ----

    void EquipConfirm();
    void UnEquipConfirm();
    void SellConfirm();
    void OnLeaderChange();
    static void SetLeaderDefault(Party& party);

private:
    FusionScript* Panel() const; // that the lists feed; null in the other modes
    void SetMode(Mode next);
    void ChooseItem(int64_t id);
    Shared<CharacterInformation> Hero() const;
    static Shared<NewItemInformation> ItemOf(int64_t id);
    std::vector<Shared<NewItemInformation>> ListedItems() const;

    void Begin(Task<> task); // one at a time
    Task<> EquipProcess();
    Task<> UnequipProcess();
    Task<> SellProcess();
    Task<> LeaderProcess(int64_t id);
    Task<> UnRegPartyProcess(int64_t id);

    ITEM_TYPE category = ITEM_TYPE::SWORD;
    Running<> work;
};

} // namespace game
