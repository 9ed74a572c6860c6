#pragma once

#include "client/ui/BaseInfoScript.h"

namespace game {

class NewItemInformation;

// Shows an item at the place that is touched. The ItemSlot is on the same object.
class ItemInfoScript : public BaseInfoScript {
public:
    void Open(const Shared<NewItemInformation>& item);
};

} // namespace game
