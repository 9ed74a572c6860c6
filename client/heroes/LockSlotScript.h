#pragma once

#include "client/data/Enumerations.h"
#include "client/data/Row.h"
#include "engine/core/Task.h"

namespace game {

class HeroInventoryDoc;
class SlotExtendPopupScript;
struct SlotsData;

// A cell of an inventory where the player can buy more slots.
class LockSlotScript : public Component {
public:
    Ref<HeroInventoryDoc> Inventory;
    // The screen with a SlotExtendPopupScript. Receives the message "RefreshHeroAmount" after a purchase.
    Ref<Object> WorldInventory;
    SLOT_TYPE type = SLOT_TYPE::HERO;

    void Initialize();
    void OnBuy();

private:
    Task<> ProcessBuy(Ref<SlotExtendPopupScript> popup, Row<SlotsData> row);
};

} // namespace game
