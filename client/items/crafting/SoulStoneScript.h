#pragma once

#include "client/Game.h"
#include "engine/core/Component.h"

namespace engine {
class Label;
}

namespace game {

class HeroInventoryDoc;
class HeroSlot;
class SoulExtractionSelectScript;

// A page of the workshop: the player's soul stones, and the heroes who could become some.
class SoulStoneScript : public Component {
public:
    // Set by the template.
    Ref<Label> HeroAmountLabel;
    Ref<HeroInventoryDoc> HeroContainer;
    Ref<Label> RedStoneAmount, BlueStoneAmount, GreenStoneAmount, YellowStoneAmount, GrayStoneAmount;
    Ref<SoulExtractionSelectScript> SelectToExtract; // hidden until the player begins to choose

    void Initialize() { ResetSoulStonesAndHeroes(); }
    void ResetSoulStonesAndHeroes();
    void SetSoulStones();
    void SetHeroes(bool bFixedScrollView = false);
    void OnHero(HeroSlot* card);
    void OnSoulExtraction(); // opens the choice with no hero chosen
    void OnTopAgain() { SetHeroes(true); }

    void onFrame() override { SetSoulStones(); }
};

} // namespace game
