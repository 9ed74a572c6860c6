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

// The button "once more" on the card and at the entrance of a new hero.
class SummonCard_ContinueDrawing : public Component {
public:
    // Set by the template; each may be missing.
    Ref<Object> NormalCard, RareCard, Crystal, RedStone, BlueStone, GreenStone, YellowStone, GrayStone;
    Ref<Label> CardCount; // what the player has
    Ref<Button> button;
    Ref<PriceButton> price;
    Ref<Object> ErroBox;
    Ref<Label> ErroBoxLabel;
    Ref<Object> SummonCardObj; // template of a new card, if the host has none

    void Initialize(SUMMON_TYPE type, SummonCardScript* card, CriticalSummonScript* entrance = nullptr);
    void ButtonActive(bool on); // greyed if the player can't pay
    void OnButton();
    bool IsDrawing() const { return isDrawing; }

private:
    Task<Summoned> Draw();
    Task<bool> MayPay();
    Task<> ProcessSummonHero();
    Task<> ShowError(std::string key);
    void ShowStock();

    Ref<SummonCardScript> summonCardScript; // the host: one of the two
    Ref<CriticalSummonScript> criticalSummonScript;
    SUMMON_TYPE summonType{};
    bool bButtonProcess = false; // the button does nothing
    bool isDrawing = false;
};

} // namespace game
