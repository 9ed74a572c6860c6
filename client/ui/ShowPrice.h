#pragma once

#include "client/Game.h"
#include "client/model/Money.h"

namespace engine {
class PriceButton;
}

namespace game {

// Shows the first currency of a price, in red if the player can't pay. An empty price is shown as "Free". For an amount
// of 0, showNoPrice is called instead.
//
//     showPrice(button, {{REWARD_TYPE::GOLD, cost}});
void showPrice(const Ref<PriceButton>& button, const Price& price);
// Removes the price and fades the button, which can still be pressed. Use this while the player has not chosen what to
// pay for.
void showNoPrice(const Ref<PriceButton>& button);

} // namespace game
