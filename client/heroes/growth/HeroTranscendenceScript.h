#pragma once

#include <vector>
#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

class CharacterInformation;
class HeroSlot;
class WorldInventoryScript;

// Lifts a hero beyond his highest level by consuming another.
class HeroTranscendenceScript : public Component {
public:
    Ref<WorldInventoryScript> invScript;
    Ref<HeroSlot> targetSlot, mtlSlot;

    void Initialize(const Shared<CharacterInformation>& targetInfo) { SetTargetHero(targetInfo); }
    void SetTargetHero(const Shared<CharacterInformation>& target); // null: no target
    void SetMtlHero(const Shared<CharacterInformation>& mtlInfo); // null empties the card
    std::vector<int64_t> GetCantTransHeroes() const;
    std::vector<Shared<CharacterInformation>> GetTranscendenceMtl(int64_t heroUID) const; // who is listed for a target
    bool GetMatchTarget(const Shared<CharacterInformation>& targetInfo) const;
    bool GetMatchMaterial(const Shared<CharacterInformation>& mtlInfo) const;
};

} // namespace game
