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

// The items of the old inventory. Its cards show what the inventory knows about each item.
class InventorySplitContainer : public Component {
public:
    Ref<RowList> rows; // its row has an ItemSlot
    Ref<InventoryScript> invScript;

    void Initialize(std::vector<Shared<NewItemInformation>> items);
    void DeleteItem(int64_t itemUID);
    void UpdateViews(); // after a mark has changed

    std::vector<Shared<NewItemInformation>> itemInfos;

    void onCreated() override;
};

} // namespace game
