#include "client/items/inventory/InventorySplitContainer.h"

#include "client/items/ItemSlot.h"
#include "client/items/inventory/InventoryScript.h"
#include "engine/core/Object.h"
#include "engine/widgets/RowList.h"

namespace game {

void InventorySplitContainer::onCreated() {
    if (!rows) return;
    rows->fill = tied([this](int index, Object& row) {
        ItemSlot* card = row.component<ItemSlot>();
        if (!card) return;
        const auto& item = itemInfos[static_cast<size_t>(index)];
        card->Initialize(Shared<BaseInformation>(item));
        if (!invScript) return;
        card->ShowSelectMarker(0, invScript->IsSelected(item->id, false));
        if (invScript->IsSelected(item->id, true)) card->ShowSelectMarker(1, true);
        const bool isOthers = invScript->IsEquipped(item->id, true);
        card->SetEquip(isOthers || invScript->IsEquipped(item->id, false), isOthers);
    });
}

void InventorySplitContainer::Initialize(std::vector<Shared<NewItemInformation>> items) {
    itemInfos = std::move(items);
    if (!rows) return;
    rows->setCount(static_cast<int>(itemInfos.size()));
    rows->refresh();
    rows->scrollToStart();
}
void InventorySplitContainer::DeleteItem(int64_t itemUID) {
    auto rest = itemInfos;
    std::erase_if(rest, [&](auto& item) { return item->id == itemUID; });
    Initialize(std::move(rest));
}
void InventorySplitContainer::UpdateViews() {
    if (rows) rows->refresh();
}

REGISTER(InventorySplitContainer, Component) { FIELDS(rows, invScript); }

} // namespace game
