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

// A place of the list: one of its cards is shown.
class ItemCell : public Component {
public:
    Ref<ItemSlot> itemSlot;
    Ref<GrinderSlot> grinderSlot;
};

// The items or the grinders of a scrolling list, in the player's order. There are only as many cards as are in sight, so
// marks are kept here, by id.
class InventoryItemSplitContainer : public Component {
public:
    using SortType = ItemOrder::SortType;
    using EquipSortType = ItemOrder::EquipSortType;

    Ref<RowList> rows; // its row has an ItemCell
    EquipSortType equipSortType = EquipSortType::ITEM_TYPE;
    bool picksForUse = false; // what is selected will be sold or used up: it gets the frame of such heroes

    // ScrollViewFix: the player stays where he is.
    void Initialize(std::vector<Shared<NewItemInformation>> items, bool ScrollViewFix);
    void Initialize(std::vector<Shared<GrinderInformation>> grinders, bool ScrollViewFix);
    void Clear();
    void DeleteItem(int64_t itemUID);

    void SelectItem(int64_t itemUID, bool bSelect) { Select(itemUID, bSelect); }
    void SelectGrinder(int64_t GrinderUID, bool bSelect) { Select(GrinderUID, bSelect); }
    void AllSelectMarkerDelete();
    ItemSlot* GetSelectedItemSlot(int64_t id) const; // null while it is out of sight
    GrinderSlot* GetSelectedGrinderSlot(int64_t id) const;
    void Refresh(); // after a record has changed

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
