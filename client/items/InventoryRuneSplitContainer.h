#pragma once

#include <functional>
#include <set>
#include <vector>

#include "client/items/ItemOrder.h"
#include "engine/core/Component.h"

namespace engine {
class RowList;
}

namespace game {

class RuneSlot;

// A scrolling list of runes, in the order that the player has chosen. Only visible runes have a slot, so the list
// remembers selected runes by their ids.
class InventoryRuneSplitContainer : public Component {
public:
    Ref<RowList> rows; // each row has a RuneSlot that calls OnSlot
    bool picksForUse = false; // true: selected runes will be sold or used up, and get a special mark

    using Clicked = std::function<void(RuneSlot& slot)>;
    void Initialze(int64_t targetRuneId, std::vector<Shared<RuneInformation>> runeList,
                   const std::vector<int64_t>& selectedList, Clicked onSlotClicked, bool ScrollViewFix = false);
    void SelectItem(int64_t id, bool bSelect);
    void OnSlot(RuneSlot* slot);
    void Refresh();

    std::vector<Shared<RuneInformation>> runeList;

    void onCreated() override;

private:
    std::set<int64_t> selected;
    int64_t target = 0; // id of the rune that will be promoted; 0: none
    Clicked onSlotClicked;
};

} // namespace game
