#pragma once

#include "client/ui/InfoPopup.h"

namespace game {

class ItemSlot;
class NewItemInformation;
struct CItemDefine;

// Tells all about an item.
class CommonItemPopup : public InfoPopup {
public:
    Ref<ItemSlot> itemSlot;

    void Initialize(const Shared<NewItemInformation>& item);
    void Initialize(const CItemDefine& kind); // without stats
};

} // namespace game
