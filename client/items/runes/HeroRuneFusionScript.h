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

class HeroRuneScript;
class RuneInformation;
class RuneSlot;

// Raises the level of a rune by consuming others.
class HeroRuneFusionScript : public Component {
public:
    // Set by the template.
    Ref<RuneSlot> targetSlot;
    std::vector<Ref<RuneSlot>> mtlSlots; // a card is free while its object is hidden
    Ref<Sprite> guageBar;
    Ref<Label> guageLabel;
    Ref<PriceButton> price;
    std::vector<Ref<Label>> results; // what the new levels bring
    Ref<HeroRuneScript> runeScript;

    void Initialize(const Shared<RuneInformation>& target);
    void OnRune(RuneSlot* slot); // a rune of the list: puts it on a card, or takes it away
    void OnMaterialRune(RuneSlot* slot);
    void OnCloseMaterialInfo();
    void OnFusion();
    void ResetSlots();
    void UpdateNextStat();

    int64_t TargetId() const;
    std::vector<int64_t> MaterialIds() const;
    int CurrentMTL_EXP() const;
    int CurrentMTL_COUNT() const { return static_cast<int>(MaterialIds().size()); }
    bool maxLevelReached = false; // more materials would be wasted

protected:
    virtual Task<> StartFusionProcess();

private:
    void ShowResults(const RuneInformation& target, int level);
    bool isFusing = false;
};

} // namespace game
