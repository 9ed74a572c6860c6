#pragma once

#include "client/ui/BaseInfoScript.h"

namespace game {

class NewItemInformation;

// Shows an item in a small panel beside the point that the player touches.
class ItemInfoScript : public BaseInfoScript {
public:
    void Open(const Shared<NewItemInformation>& item);
};

} // namespace game
