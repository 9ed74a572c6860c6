#pragma once

#include "client/ui/InfoPopup.h"

namespace engine {
class Label;
}

namespace game {

class CharacterInformation;
class HeroSlot;
struct HeroPopupInfo;

// Welcomes a hero whom the player has won in a battle.
class JoinedHeroPopup : public InfoPopup {
public:
    Ref<HeroSlot> heroSlot;
    Ref<Label> welcome;
    Ref<Label> use; // the hero's greeting, or what the player can do with a second hero of the same kind

    void Initialize(const HeroPopupInfo& info);

private:
    static std::string UseOf(const CharacterInformation& hero, const CharacterInformation* other);
};

} // namespace game
