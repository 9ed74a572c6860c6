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

// The heroes whom the player has chosen to turn into soul stones, in numbered places, and what they bring.
class SoulExtractionSelectScript : public Component {
public:
    static constexpr size_t places = 110;

    // Set by the template.
    Ref<Label> CurrentHeroName; // of the hero chosen last
    Ref<RowList> HeroGrid;      // its row is a HeroCell whose empty place has the label "mtlNo"
    Ref<Label> SelectedCount, RedAmount, BlueAmount, GreenAmount, YellowAmount, GrayAmount;
    Ref<PriceButton> Cost;
    Ref<game::SoulStoneScript> SoulStoneScript;
    Ref<EffectSoulStonesExtract> SoulStoneEffect;

    void OnHeroSlot(HeroSlot* card); // chooses a hero or lets him go, and opens the panel; null only opens it
    void Initialize();
    void OnExtract();
    void OnClose();
    int FindEmptySlotIndex() const; // -1: all places are taken

    std::vector<int64_t> Chosen() const; // by place
    void MarkChosen(); // in a list that was filled anew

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
