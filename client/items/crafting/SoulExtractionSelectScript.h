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

// The panel with the heroes whom the player has chosen to turn into soul stones, each in a numbered place, and with the
// number of soul stones that they will give.
class SoulExtractionSelectScript : public Component {
public:
    static constexpr size_t places = 110;

    // Set by the template.
    Ref<Label> CurrentHeroName; // name of the hero who was chosen last
    Ref<RowList> HeroGrid; // each row has a HeroCell; its emptyBase has a label "mtlNo" for the number
    Ref<Label> SelectedCount, RedAmount, BlueAmount, GreenAmount, YellowAmount, GrayAmount;
    Ref<PriceButton> Cost;
    Ref<game::SoulStoneScript> SoulStoneScript;
    Ref<EffectSoulStonesExtract> SoulStoneEffect;

    // Opens the panel, and chooses the hero on the card or removes him again. Null only opens the panel.
    void OnHeroSlot(HeroSlot* card);
    void Initialize();
    void OnExtract();
    void OnClose();
    int FindEmptySlotIndex() const; // -1 if all places are taken

    std::vector<int64_t> Chosen() const; // ids in the order of the places
    void MarkChosen(); // marks the chosen heroes in the list of SoulStoneScript, after it was filled again

    void onCreated() override;

private:
    int SlotOf(int64_t id) const;
    void Clear();
    void SetLabels();
    void ShowChange(int64_t id, const std::string& name);
    Task<> Toggle(int64_t id);
    Task<> ExtractProcess();
    Task<> ShowExtraction(std::vector<Shared<CharacterInformation>> heroes);

    std::vector<int64_t> heroSlots = std::vector<int64_t>(places); // 0: free
    bool isExtracting = false;
};

} // namespace game
