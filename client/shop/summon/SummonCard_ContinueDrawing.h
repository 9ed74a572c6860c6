#pragma once

#include "client/Game.h"
#include "client/shop/summon/Summoning.h"

namespace engine {
class Button;
class Label;
class PriceButton;
} // namespace engine

namespace game {

class CriticalSummonScript;
class SummonCardScript;

// The button "once more", which repeats the last summon. It is on the card and at the entrance of a new hero.
class SummonCard_ContinueDrawing : public Component {
public:
    // Set by the template; each may be missing.
    Ref<Object> NormalCard, RareCard, Crystal, RedStone, BlueStone, GreenStone, YellowStone, GrayStone;
    Ref<Label> CardCount; // how much the player has of the currency
    Ref<Button> button;
    Ref<PriceButton> price;
    Ref<Object> ErroBox;
    Ref<Label> ErroBoxLabel;
    Ref<Object> SummonCardObj; // template of the card for the next hero, if this button is not on a card

    void Initialize(SUMMON_TYPE type, SummonCardScript* card, CriticalSummonScript* entrance = nullptr);
    void ButtonActive(bool on); // stays grey if the player can't pay
    void OnButton();
    bool IsDrawing() const { return isDrawing; }

private:
    Task<Summoned> Draw();
    Task<bool> MayPay();
    Task<> ProcessSummonHero();
    Task<> ShowError(std::string key);
    void ShowStock();

    // The card or the entrance that has this button; the other one is null. A summon at an entrance creates the card of
    // the next hero.
    Ref<SummonCardScript> summonCardScript;
    Ref<CriticalSummonScript> criticalSummonScript;
    SUMMON_TYPE summonType{};
    bool bButtonProcess = false; // true: touches are ignored
    bool isDrawing = false;
};

} // namespace game
