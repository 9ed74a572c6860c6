#pragma once

#include "client/ui/BaseInfoScript.h"

namespace game {

class CharacterInformation;

// A small panel beside the touched point. It shows the card, stats and skills of one of the player's heroes. Its object
// also has a HeroSlot and a HeroInformationScript.
class HeroInfoScript : public BaseInfoScript {
public:
    void Open(const Shared<CharacterInformation>& info);
};

} // namespace game
