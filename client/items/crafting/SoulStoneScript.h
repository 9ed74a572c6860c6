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

// A page of the workshop: the player's soul stones, and the list of his heroes, whom he can turn into soul stones.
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
    void OnSoulExtraction();
    void OnTopAgain() { SetHeroes(true); }

    void onFrame() override { SetSoulStones(); }
};

} // namespace game
