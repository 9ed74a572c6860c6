#pragma once

#include <set>
#include <vector>

#include "client/items/ItemOrder.h"
#include "engine/core/Component.h"

namespace engine {
class RowList;
}

namespace game {

class GrinderSlot;
class ItemSlot;

// A cell of the list, which shows either an item or a grinder.
class ItemCell : public Component {
public:
    Ref<ItemSlot> itemSlot;
    Ref<GrinderSlot> grinderSlot;
};

// A scrolling list of either items or grinders, in the order that the player has chosen. Only visible entries have a
// cell, so the list remembers selected entries by their ids.
class InventoryItemSplitContainer : public Component {
public:
    using SortType = ItemOrder::SortType;
    using EquipSortType = ItemOrder::EquipSortType;

    Ref<RowList> rows; // each row has an ItemCell
    EquipSortType equipSortType = EquipSortType::ITEM_TYPE;
    bool picksForUse = false; // true: selected entries will be sold or used up, and get a special mark

    // ScrollViewFix: the list keeps its scroll position.
    void Initialize(std::vector<Shared<NewItemInformation>> items, bool ScrollViewFix);
    void Initialize(std::vector<Shared<GrinderInformation>> grinders, bool ScrollViewFix);
    void Clear();
    void DeleteItem(int64_t itemUID);

    void SelectItem(int64_t itemUID, bool bSelect) { Select(itemUID, bSelect); }
    void SelectGrinder(int64_t GrinderUID, bool bSelect) { Select(GrinderUID, bSelect); }
    void AllSelectMarkerDelete();
    ItemSlot* GetSelectedItemSlot(int64_t id) const; // the slot that shows the item; null while the item isn't visible
    GrinderSlot* GetSelectedGrinderSlot(int64_t id) const;
    void Refresh(); // call it after an item or a grinder has changed

    std::vector<Shared<NewItemInformation>> itemInfos;
    std::vector<Shared<GrinderInformation>> GrinderInfos;

    void onCreated() override;

private:
    void Select(int64_t id, bool on);
    void Show(bool ScrollViewFix);
    void Fill(int index, ItemCell& cell);
    ItemCell* CellOf(int64_t id) const;

    std::set<int64_t> selected;
};

} // namespace game
