#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

class RuneInformation;
class RuneSlot;

// The runes that the player has chosen for a sale: the last one, how many they are, and what they bring.
class HeroRuneSellScript : public Component {
public:
    // Set by the template.
    Ref<game::RuneSlot> RuneSlot;
    Ref<Label> Price, SellCount, RuneEmptyLabel, TitleLabel;
    Ref<Object> DisableSellBtn; // over the button, while nothing is chosen

    void Initialize(const Shared<RuneInformation>& rune, int price, int count);
};

} // namespace game
