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

// The runes of a scrolling list, in the player's order. Marks are kept by id, because cards are reused.
class InventoryRuneSplitContainer : public Component {
public:
    Ref<RowList> rows; // its row has a RuneSlot that calls OnSlot
    bool picksForUse = false; // what is selected will be sold or used up: it gets the frame of such heroes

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
    int64_t target = 0; // stays, also where the others are used up
    Clicked onSlotClicked;
};

} // namespace game
