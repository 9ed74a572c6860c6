#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
}

namespace game {

class CostumeShopListScript;
class CostumeShopListSlotScript;
class HeroSlot;

// A pop-up that asks before a costume is bought.
class CostumeShopBuyPopupScript : public Component {
public:
    // Set by the template.
    Ref<Label> title;
    Ref<HeroSlot> heroSlot; // shows the hero in the costume that is for sale
    Ref<Label> cashLabel, soulCoinLabel;
    Ref<CostumeShopListScript> costumeShopListScript;

    void Initialize(CostumeShopListSlotScript* slot);
    void OnBuyCostume();
    void OnClose();

    Ref<CostumeShopListSlotScript> Slot;

private:
    Task<> BuyProcess();
    void LeaveShop();
    bool isBuying = false;
};

} // namespace game
