#pragma once

#include <vector>

#include "client/data/Enumerations.h"
#include "engine/base/OrderedMap.h"
#include "engine/core/Task.h"

namespace engine {
class Grid;
class Label;
class ScrollView;
class Toggle;
} // namespace engine

namespace game {

class CharacterInformation;
class HeroCostumeSlot;
class WorldInventoryScript;

// The wardrobe of the chosen hero: puts a costume on, or shows him in an awakened look or without a costume. It remembers
// how each hero looked when he was first shown here, so that the town knows whether to dress its heroes anew.
class HeroCostumeScript : public Component {
public:
    // Set by the template.
    Ref<HeroCostumeSlot> costumeSlot; // the others are copies of it
    Ref<Grid> elementViewScript;
    Ref<Toggle> hideCostumeToggle, awaken0CostumeToggle, awaken1CostumeToggle;
    Ref<WorldInventoryScript> invScript;
    Ref<Label> nothingElse; // tells heroes with a single dress where others got theirs

    void Initialize(const Shared<CharacterInformation>& charInfo);
    bool CHANGE_COSTUME() const;
    void ClearCostume() { looks.clear(); }
    void OnEquipCostume(HeroCostumeSlot* slot);
    void OnHideCostume(Toggle* toggle);
    void OnSelectAwaken0Costume(Toggle* toggle);
    void OnSelectAwaken1Costume(Toggle* toggle);
    void OnClose();
    void OnTopAgain(); // the player may have got more costumes

private:
    void ShowCostumes(const CharacterInformation& hero);
    void SetCostumeStateToggle(const CharacterInformation& hero);
    void ShowWorn(const CharacterInformation& hero);
    Task<> ProcessEquipCostume(int costume);
    Task<> ProcessChangeCostumeState(CostumeState state);

    int64_t currentHero = 0;
    OrderedMap<int64_t, std::string> looks; // the first one of each hero
    std::vector<Ref<HeroCostumeSlot>> slots;
    size_t lastOwned = 0; // costumes of the player when the list was filled
    bool isChanging = false;
};

} // namespace game
