#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

class CharacterInformation;
class HeroInventoryDoc;
class HeroSlot;
class WorldInventoryScript;

// The heroes that the player has chosen for a sale, and what they bring.
class HeroSelectSellScript : public Component {
public:
    // Set by the template.
    Ref<Label> price, SellCount, CurrentHeroLabel;
    Ref<Object> DisableSellBtn; // over the button, while no hero is chosen
    Ref<HeroInventoryDoc> Inventory_doc;
    Ref<WorldInventoryScript> heroInventoryScript; // by default the one above

    void Initialize();
    void DataInput(const Shared<CharacterInformation>& info, int HerosPrice,
                   int GoodCnt); // adds a hero, or removes him
    void SetSellCount(int count);
    void Clear();
    void PressSaleBtn();
    void PressExitBtn();
    void OnHero(HeroSlot* slot);

private:
    WorldInventoryScript* Hub(const char* caller);
    std::vector<Shared<CharacterInformation>> SelectHeros;
};

} // namespace game
