#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class PriceButton;
class Sprite;
} // namespace engine

namespace game {

class HeroEquipmentScript;
class ItemSlot;
class NewItemInformation;

// Raises the level of an item by consuming others.
class HeroItemFusionScript : public Component {
public:
    // Set by the template.
    Ref<ItemSlot> targetSlot;
    std::vector<Ref<ItemSlot>> mtlSlots; // a card is free while its object is hidden
    Ref<Sprite> guageBar;
    Ref<Label> guageLabel;
    Ref<PriceButton> price;
    std::vector<Ref<Label>> results; // what the new levels bring
    Ref<HeroEquipmentScript> equipScript;

    void Initialize(const Shared<NewItemInformation>& target);
    void OnItem(const Shared<NewItemInformation>& info); // puts a material on a card, or takes it away
    void OnMaterialItem(ItemSlot* slot);
    void ResetSlots();
    void UpdateNextStat();
    void OnFusion();

    int CurrentMTL_EXP() const;
    int CurrentMTL_COUNT() const { return static_cast<int>(MaterialIds().size()); }
    std::vector<int64_t> MaterialIds() const;
    bool maxLevelReached = false; // more materials would be wasted

private:
    Shared<NewItemInformation> Target() const;
    void ShowResults(const NewItemInformation& target, int level);
    Task<> StartFusionProcess();
    bool isFusing = false;
};

} // namespace game
