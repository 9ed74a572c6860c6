#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class RowList;
}

namespace game {

class InventoryScript;
class NewItemInformation;

// The list of items in the old inventory. Marks show which items are chosen and which are worn.
class InventorySplitContainer : public Component {
public:
    Ref<RowList> rows; // each row has an ItemSlot
    Ref<InventoryScript> invScript;

    void Initialize(std::vector<Shared<NewItemInformation>> items);
    void DeleteItem(int64_t itemUID);
    void UpdateViews(); // updates the marks of the visible items

    std::vector<Shared<NewItemInformation>> itemInfos;

    void onCreated() override;
};

} // namespace game
