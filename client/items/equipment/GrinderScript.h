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

// The panel where an item is ground, that is, improved with a grinder. The item must have the highest level, and the
// grinder must be made for the item's set. An item can be ground three times.
class GrinderScript : public Component {
public:
    // Set by the template.
    Ref<ItemSlot> SelectItemSlot;
    Ref<GrinderSlot> SelectGrinderSlot;
    Ref<GrinderSlot> MaterialGrinderSlot; // hidden while no grinder is chosen
    Ref<PriceButton> GrinderPrice;
    Ref<HeroEquipmentScript> heroEquipmentScript;
    Ref<Object> GrinderWidget, MaxGrinderWidget; // MaxGrinderWidget replaces GrinderWidget after the last grinding
    Ref<Object> hint; // shown while no grinder is chosen
    Ref<GrinderResetScript> ResetScript;
    Ref<Object> GrinderBtn, DisableGrinderBtn, ResetBtn, DisableResetBtn; // one of each pair is shown

    void Initialize(ItemSlot* slot);
    void SetGrinder(GrinderSlot* slot);
    bool IsMaxGrinding() const;
    void SelectGrinderSlotSelled();
    void OnGrinder();
    void OnReset();
    void OnClose();
    void Refresh(); // shows the item again after it has changed

private:
    Shared<NewItemInformation> Item() const;
    Task<> GrinderProcess();

    int64_t SelectedItemUID = 0, SelectedGrinderUID = 0;
    bool isGrinding = false;
};

} // namespace game
