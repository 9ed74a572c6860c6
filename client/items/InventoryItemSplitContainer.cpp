#include "client/items/InventoryItemSplitContainer.h"

#include <algorithm>

#include "client/items/GrinderSlot.h"
#include "client/items/ItemSlot.h"
#include "engine/core/Object.h"
#include "engine/widgets/RowList.h"
#include "engine/widgets/Set.h"

namespace game {

void InventoryItemSplitContainer::onCreated() {
    if (!rows) return;
    rows->fill = tied([this](int index, Object& row) {
        if (ItemCell* cell = row.component<ItemCell>()) Fill(index, *cell);
    });
}

void InventoryItemSplitContainer::Initialize(std::vector<Shared<NewItemInformation>> items, bool ScrollViewFix) {
    ItemOrder::sort(items, equipSortType);
    GrinderInfos.clear();
    itemInfos = std::move(items);
    Show(ScrollViewFix);
}
void InventoryItemSplitContainer::Initialize(std::vector<Shared<GrinderInformation>> grinders, bool ScrollViewFix) {
    ItemOrder::sort(grinders);
    itemInfos.clear();
    GrinderInfos = std::move(grinders);
    Show(ScrollViewFix);
}

void InventoryItemSplitContainer::Show(bool ScrollViewFix) {
    selected.clear();
    if (!rows) return;
    rows->setCount(static_cast<int>(std::max(itemInfos.size(), GrinderInfos.size())));
    rows->refresh();
    if (!ScrollViewFix) rows->scrollToStart();
}

void InventoryItemSplitContainer::Clear() {
    itemInfos.clear();
    GrinderInfos.clear();
    Show(true);
}

void InventoryItemSplitContainer::DeleteItem(int64_t itemUID) {
    auto rest = itemInfos;
    std::erase_if(rest, [&](auto& item) { return item->id == itemUID; });
    Initialize(std::move(rest), false);
}

void InventoryItemSplitContainer::Refresh() {
    if (rows) rows->refresh();
}

// ---- Cells ----

void InventoryItemSplitContainer::Fill(int index, ItemCell& cell) {
    const auto place = static_cast<size_t>(index);
    const bool isItem = place < itemInfos.size();
    setShown(cell.itemSlot, isItem);
    setShown(cell.grinderSlot, !isItem);
    if (isItem && cell.itemSlot) {
        const auto& item = itemInfos[place];
        cell.itemSlot->Initialize(Shared<BaseInformation>(item));
        cell.itemSlot->SetItemLock(item->is_lock);
        if (selected.contains(item->id)) cell.itemSlot->ShowSelectMarker(picksForUse ? 1 : 0, true);
    } else if (place < GrinderInfos.size() && cell.grinderSlot) {
        const auto& grinder = GrinderInfos[place];
        cell.grinderSlot->Initialize(Shared<BaseInformation>(grinder));
        if (selected.contains(grinder->id)) cell.grinderSlot->ShowSelectMarker(picksForUse ? 1 : 0, true);
    }
}

void InventoryItemSplitContainer::Select(int64_t id, bool on) {
    if (on) selected.insert(id);
    else selected.erase(id);
    Refresh();
}
void InventoryItemSplitContainer::AllSelectMarkerDelete() {
    selected.clear();
    Refresh();
}

ItemCell* InventoryItemSplitContainer::CellOf(int64_t id) const {
    auto find = [&](auto& things) {
        const auto found = std::ranges::find_if(things, [&](auto& thing) { return thing->id == id; });
        Object* row = found == things.end() || !rows ? nullptr : rows->rowAt(static_cast<int>(found - things.begin()));
        return row ? row->component<ItemCell>() : nullptr;
    };
    return itemInfos.empty() ? find(GrinderInfos) : find(itemInfos);
}
ItemSlot* InventoryItemSplitContainer::GetSelectedItemSlot(int64_t id) const {
    const ItemCell* cell = CellOf(id);
    return cell ? cell->itemSlot.get() : nullptr;
}
GrinderSlot* InventoryItemSplitContainer::GetSelectedGrinderSlot(int64_t id) const {
    const ItemCell* cell = CellOf(id);
    return cell ? cell->grinderSlot.get() : nullptr;
}

REGISTER(ItemCell, Component) { FIELDS(itemSlot, grinderSlot); }
REGISTER(InventoryItemSplitContainer, Component) { FIELDS(rows, equipSortType, picksForUse); }

} // namespace game
