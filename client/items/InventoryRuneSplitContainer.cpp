#include "client/items/InventoryRuneSplitContainer.h"

#include <algorithm>

#include "client/items/RuneSlot.h"
#include "engine/core/Object.h"
#include "engine/widgets/RowList.h"

namespace game {

void InventoryRuneSplitContainer::onCreated() {
    if (!rows) return;
    rows->fill = tied([this](int index, Object& row) {
        RuneSlot* card = row.below<RuneSlot>(Hidden::Include);
        if (!card || index >= static_cast<int>(runeList.size())) return;
        const auto& rune = runeList[static_cast<size_t>(index)];
        card->Initialize(Shared<BaseInformation>(rune));
        card->ShowSelectMarker(false);
        if (selected.contains(rune->id)) card->ShowSelectMarker(picksForUse && rune->id != target ? 1 : 0, true);
    });
}

void InventoryRuneSplitContainer::Initialze(int64_t targetRuneId, std::vector<Shared<RuneInformation>> runes,
                                            const std::vector<int64_t>& selectedList, Clicked onClicked,
                                            bool ScrollViewFix) {
    ItemOrder::sort(runes);
    const auto id = [](const Shared<RuneInformation>& rune) { return rune->id; };
    // The list keeps its scroll position if it shows the same runes as before.
    const bool isSame = std::ranges::equal(runeList, runes, {}, id, id);
    runeList = std::move(runes);
    onSlotClicked = std::move(onClicked);
    selected = {selectedList.begin(), selectedList.end()};
    target = targetRuneId;
    if (target) selected.insert(target);
    if (!rows) return;
    rows->setCount(static_cast<int>(runeList.size()));
    rows->refresh();
    if (!isSame && !ScrollViewFix) rows->scrollToStart();
}

void InventoryRuneSplitContainer::SelectItem(int64_t id, bool bSelect) {
    if (bSelect) selected.insert(id);
    else selected.erase(id);
    Refresh();
}
void InventoryRuneSplitContainer::Refresh() {
    if (rows) rows->refresh();
}
void InventoryRuneSplitContainer::OnSlot(RuneSlot* slot) {
    if (onSlotClicked && slot->CurrentInfo()) onSlotClicked(*slot);
}

REGISTER(InventoryRuneSplitContainer, Component) {
    FIELDS(rows, picksForUse);
    OPERATIONS(OnSlot);
}

} // namespace game
