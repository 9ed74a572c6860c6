#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace engine {
class Label;
class PriceButton;
class RowList;
} // namespace engine

namespace game {

class CharacterInformation;
class EffectSoulStonesExtract;
class HeroSlot;
class SoulStoneScript;

// The panel with the heroes whom the player has chosen to turn into soul stones. Each hero is in a numbered slot. The
// panel also shows how many soul stones the heroes will give.
class SoulExtractionSelectScript : public Component {
public:
    static constexpr size_t places = 110;

    // Set by the template.
    Ref<Label> CurrentHeroName; // name of the hero who was chosen last
    Ref<RowList> HeroGrid; // each row has a HeroCell; an empty cell shows its number on the label "mtlNo"
    Ref<Label> SelectedCount, RedAmount, BlueAmount, GreenAmount, YellowAmount, GrayAmount;
    Ref<PriceButton> Cost;
    Ref<game::SoulStoneScript> SoulStoneScript;
    Ref<EffectSoulStonesExtract> SoulStoneEffect;

    // Opens the panel. Then chooses the card's hero, or removes him if he is chosen already. Null only opens the panel.
    void OnHeroSlot(HeroSlot* card);
    void Initialize();
    void OnExtract();
    void OnClose();
    int FindEmptySlotIndex() const; // -1 if all slots are taken

    std::vector<int64_t> Chosen() const; // ids of the chosen heroes, in the order of the slots
    void MarkChosen(); // marks the chosen heroes again after the list of SoulStoneScript was refilled

    void onCreated() override;

private:
    int SlotOf(int64_t id) const;
    void Clear();
    void SetLabels();
    void ShowChange(int64_t id, const std::string& name);
    Task<> Toggle(int64_t id);
    Task<> ExtractProcess();
    Task<> ShowExtraction(std::vector<Shared<CharacterInformation>> heroes);

    std::vector<int64_t> heroSlots = std::vector<int64_t>(places); // ids of the chosen heroes; 0: free slot
    bool isExtracting = false;
};

} // namespace game
