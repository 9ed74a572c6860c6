#pragma once

#include <string>
#include <vector>
#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

class CharacterInformation;
class HeroSlot;
class WorldInventoryScript;

// Raises a hero by consuming others: the player puts a target and materials on the cards, sees what they will give, and
// fuses them.
class HeroFusionScript : public Component {
public:
    Ref<WorldInventoryScript> invScript;
    Ref<HeroSlot> targetSlot;
    std::vector<Ref<HeroSlot>> mtlSlots; // a card is free while its object is hidden

    void Initialize(const Shared<CharacterInformation>& target); // null: no target
    bool CanAddMaterial(const Shared<CharacterInformation>& materialCandidate, std::string& reasonMessage) const;
    void OnHero(const Shared<CharacterInformation>& info); // puts a material on a card, or takes it away
    void OnFusionCancel(); // takes everybody away
};

} // namespace game
