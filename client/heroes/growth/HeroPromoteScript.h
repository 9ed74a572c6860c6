#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

class CharacterInformation;
class HeroSlot;
class WorldInventoryScript;

// Gives a hero a further star by consuming another of the same rank. Both are at their highest level.
class HeroPromoteScript : public Component {
public:
    Ref<WorldInventoryScript> invScript;
    Ref<HeroSlot> targetSlot, mtlSlot;

    void Initialize(const Shared<CharacterInformation>& target);
    void OnHero(const Shared<CharacterInformation>& info); // puts the material on its card, or takes it away
    void OnEnhanceCancel(); // takes everybody away
};

} // namespace game
