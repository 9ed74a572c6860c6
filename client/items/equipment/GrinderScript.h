#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class PriceButton;
}

namespace game {

class GrinderResetScript;
class GrinderSlot;
class HeroEquipmentScript;
class ItemSlot;
class NewItemInformation;

// Grinds an item of the highest level with a stone of its set, up to three times.
class GrinderScript : public Component {
public:
    // Set by the template.
    Ref<ItemSlot> SelectItemSlot;
    Ref<GrinderSlot> SelectGrinderSlot;
    Ref<GrinderSlot> MaterialGrinderSlot; // hidden while no stone is chosen
    Ref<PriceButton> GrinderPrice;
    Ref<HeroEquipmentScript> heroEquipmentScript;
    Ref<Object> GrinderWidget, MaxGrinderWidget; // one of them is shown
    Ref<Object> hint; // while no stone is chosen
    Ref<GrinderResetScript> ResetScript;
    Ref<Object> GrinderBtn, DisableGrinderBtn, ResetBtn, DisableResetBtn; // of each pair one is shown

    void Initialize(ItemSlot* slot);
    void SetGrinder(GrinderSlot* slot);
    bool IsMaxGrinding() const;
    void SelectGrinderSlotSelled();
    void OnGrinder();
    void OnReset();
    void OnClose();
    void Refresh(); // the item may have changed

private:
    Shared<NewItemInformation> Item() const;
    Task<> GrinderProcess();

    int64_t SelectedItemUID = 0, SelectedGrinderUID = 0;
    bool isGrinding = false;
};

} // namespace game
