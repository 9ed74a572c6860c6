#pragma once

#include "client/ui/InfoPopup.h"

namespace game {

class ItemSlot;
class NewItemInformation;
struct CItemDefine;

class CommonItemPopup : public InfoPopup {
public:
    Ref<ItemSlot> itemSlot;

    void Initialize(const Shared<NewItemInformation>& item);
    void Initialize(const CItemDefine& kind); // shows an item of this kind, without stats
};

} // namespace game
