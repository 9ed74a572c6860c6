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

// The button that repeats the last summon. It is shown together with the new hero.
class SummonCard_ContinueDrawing : public Component {
public:
    // Set by the template; each may be missing.
    Ref<Object> NormalCard, RareCard, Crystal, RedStone, BlueStone, GreenStone, YellowStone, GrayStone;
    Ref<Label> CardCount; // how much the player owns of the currency for the summon
    Ref<Button> button;
    Ref<PriceButton> price;
    Ref<Object> ErroBox;
    Ref<Label> ErroBoxLabel;
    Ref<Object> SummonCardObj; // template of a card, copied for the next hero if there is no card yet

    void Initialize(SUMMON_TYPE type, SummonCardScript* card, CriticalSummonScript* entrance = nullptr);
    void ButtonActive(bool on); // enables the button only if the player can pay
    void OnButton();
    bool IsDrawing() const { return isDrawing; }

private:
    Task<Summoned> Draw();
    Task<bool> MayPay();
    Task<> ProcessSummonHero();
    Task<> ShowError(std::string key);
    void ShowStock();

    Ref<SummonCardScript> summonCardScript;
    Ref<CriticalSummonScript> criticalSummonScript;
    SUMMON_TYPE summonType{};
    bool bButtonProcess = false; // true: touches are ignored
    bool isDrawing = false;
};

} // namespace game
