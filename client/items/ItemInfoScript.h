#pragma once

#include "client/ui/BaseInfoScript.h"

namespace game {

class NewItemInformation;

// Shows an item, on the ItemSlot below it, at the place that is touched.
class ItemInfoScript : public BaseInfoScript {
public:
    void Open(const Shared<NewItemInformation>& item);
};

} // namespace game
