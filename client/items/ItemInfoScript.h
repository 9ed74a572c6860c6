#pragma once

#include "client/ui/BaseInfoScript.h"

namespace game {

class NewItemInformation;

// A small panel at the player's finger that shows an item. One of its children has an ItemSlot.
class ItemInfoScript : public BaseInfoScript {
public:
    void Open(const Shared<NewItemInformation>& item);
};

} // namespace game
