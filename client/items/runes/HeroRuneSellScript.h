#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

class RuneInformation;
class RuneSlot;

// The panel of a sale: the rune that was chosen last, the number of all chosen runes, and their price.
class HeroRuneSellScript : public Component {
public:
    // Set by the template.
    Ref<game::RuneSlot> RuneSlot;
    Ref<Label> Price, SellCount, RuneEmptyLabel, TitleLabel;
    Ref<Object> DisableSellBtn; // covers the sell button while nothing is chosen

    void Initialize(const Shared<RuneInformation>& rune, int price, int count);
};

} // namespace game
