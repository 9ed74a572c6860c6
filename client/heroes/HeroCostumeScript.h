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

// The wardrobe on the heroes' screen, where the player chooses a costume or another look for the chosen hero. If
// CHANGE_COSTUME() returns true, the town has to load its heroes anew.
class HeroCostumeScript : public Component {
public:
    // Set by the template.
    Ref<HeroCostumeSlot> costumeSlot; // hidden; all rows of the list are copies of it
    Ref<Grid> elementViewScript;
    Ref<Toggle> hideCostumeToggle, awaken0CostumeToggle, awaken1CostumeToggle;
    Ref<WorldInventoryScript> invScript;
    Ref<Label> nothingElse; // shown if there are no costumes for this hero: names the heroes who have some

    void Initialize(const Shared<CharacterInformation>& charInfo);
    bool CHANGE_COSTUME() const;
    void ClearCostume() { looks.clear(); }
    void OnEquipCostume(HeroCostumeSlot* slot);
    void OnHideCostume(Toggle* toggle);
    void OnSelectAwaken0Costume(Toggle* toggle);
    void OnSelectAwaken1Costume(Toggle* toggle);
    void OnClose();
    void OnTopAgain(); // updates the list of costumes after another screen has closed

private:
    void ShowCostumes(const CharacterInformation& hero);
    void SetCostumeStateToggle(const CharacterInformation& hero);
    void ShowWorn(const CharacterInformation& hero);
    Task<> ProcessEquipCostume(int costume);
    Task<> ProcessChangeCostumeState(CostumeState state);

    int64_t currentHero = 0;
    OrderedMap<int64_t, std::string> looks; // by hero id: how each hero looked when the wardrobe first showed him
    std::vector<Ref<HeroCostumeSlot>> slots;
    size_t lastOwned = 0; // number of the player's costumes when the list was filled
    bool isChanging = false;
};

} // namespace game
