#pragma once

#include "client/Game.h"
#include "client/model/Money.h"

namespace engine {
class PriceButton;
}

namespace game {

// Shows a price on a button. An empty price is shown as "Free", and a price that the player can't pay is red. Only the
// first currency is shown. If its amount is 0, the button looks as after showNoPrice.
//
//     showPrice(button, {{REWARD_TYPE::GOLD, cost}});
void showPrice(const Ref<PriceButton>& button, const Price& price);
// Removes the price and fades the button. Use this while the player has not chosen what to pay for. The button can
// still be pressed: its screen then shows what is missing.
void showNoPrice(const Ref<PriceButton>& button);

} // namespace game
