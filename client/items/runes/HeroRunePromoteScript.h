#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class PriceButton;
}

namespace game {

class HeroRuneScript;
class InventoryRuneSplitContainer;
class RuneInformation;
class RuneSlot;

// Turns two runes of the highest level into one rune of the next grade; runes of the best grade keep their grade. For
// gold, the new rune gets a random main stat; for soul coins, it keeps the old one.
class HeroRunePromoteScript : public Component {
public:
    // Set by the template.
    Ref<RuneSlot> TargetRuneSlot, MaterialRuneSlot, FixedPromoteResultRuneSlot, RandomPromoteResultRuneSlot;
    Ref<PriceButton> FixedPromoteCost, RandomPromoteCost;
    Ref<Object> FixedPromoteOnlyText, RandomPromoteOnlyText; // each is shown if the other promotion is impossible
    Ref<Object> FixedPromoteDisabled, RandomPromoteDisabled;
    Ref<InventoryRuneSplitContainer> MaterialCandidatesContainer;
    Ref<RuneSlot> ResultRuneSlot; // the promoted rune, on ResultPopUp
    Ref<Object> ResultPopUp;
    Ref<HeroRuneScript> RuneScript;

    void Initialize(const Shared<RuneInformation>& target); // null: the player first chooses a rune from the list
    void OnRemoveTargetRune() { Initialize(nullptr); }
    void OnFixedPromote();
    void OnRandomPromote();
    void OnClose();
    void OnCloseResultPopUp();

private:
    void ShowTarget(const RuneInformation& target);
    void OnTargetRuneClick(RuneSlot& slot);
    void OnMaterialRuneClick(RuneSlot& slot);
    Task<> PromoteProcess(bool isFixed);
    bool isPromoting = false;
};

} // namespace game
