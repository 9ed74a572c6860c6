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

// The heroes whom the player has chosen for a sale, and their price.
class HeroSelectSellScript : public Component {
public:
    // Set by the template.
    Ref<Label> price, SellCount, CurrentHeroLabel;
    Ref<Object> DisableSellBtn; // covers the sale button while no hero is chosen
    Ref<HeroInventoryDoc> Inventory_doc;
    Ref<WorldInventoryScript> heroInventoryScript; // null: searched among the object's ancestors

    void Initialize();
    // Adds a hero, or removes him if he was added before. HerosPrice and GoodCnt are the new total price and number of
    // heroes.
    void DataInput(const Shared<CharacterInformation>& info, int HerosPrice, int GoodCnt);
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
