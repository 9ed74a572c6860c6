#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class PriceButton;
} // namespace engine

namespace game {

class ItemSlot;

// Removes everything that grinding has added to an item. The player pays for this with soul coins.
class GrinderResetScript : public Component {
public:
    // Set by the template.
    Ref<ItemSlot> TargetSlot; // the item; what it will lose is struck out
    Ref<PriceButton> price;
    Ref<Label> mySoulCoin;

    void Initialize(ItemSlot* slot);
    void OnReset();
    void OnCancel();

private:
    Task<> ResetProcess();
    bool isResetting = false;
};

} // namespace game
