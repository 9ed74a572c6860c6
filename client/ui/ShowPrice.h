#pragma once

#include "client/Game.h"
#include "client/model/Money.h"

namespace engine {
class PriceButton;
}

namespace game {

// Shows a price on a button: "Free" if the price is empty, red if the player can't pay it. Only the first currency is
// shown. An amount of 0 means that the player has not chosen anything yet: the button then looks as after showNoPrice.
//
//     showPrice(button, {{REWARD_TYPE::GOLD, cost}});
void showPrice(const Ref<PriceButton>& button, const Price& price);
// Removes the price and fades the button while the player has not chosen anything. The button can still be pressed: its
// screen then shows what is missing.
void showNoPrice(const Ref<PriceButton>& button);

} // namespace game
