#pragma once

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

class CharacterInformation;
class WorldInventoryScript;

// The heroes that the player has chosen for a sale, and what they bring.
class HeroSelectSellScript : public Component {
public:
    Ref<WorldInventoryScript> heroInventoryScript;

    void Initialize();
    void DataInput(const Shared<CharacterInformation>& info, int HerosPrice,
                   int GoodCnt); // adds a hero, or removes him
    void Clear();
};

} // namespace game
