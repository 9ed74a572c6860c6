#pragma once

#include "client/ui/InfoPopup.h"

namespace engine {
class Label;
}

namespace game {

class CharacterInformation;
class HeroSlot;
struct HeroPopupInfo;

// Welcomes a hero who has joined the player in a battle.
class JoinedHeroPopup : public InfoPopup {
public:
    Ref<HeroSlot> heroSlot;
    Ref<Label> welcome;
    Ref<Label> use; // what the hero says, or what he is good for if the player has one of his kind already

    void Initialize(const HeroPopupInfo& info);

private:
    static std::string UseOf(const CharacterInformation& hero, const CharacterInformation* first);
};

} // namespace game
