#pragma once

#include "client/Game.h"
#include "client/model/Money.h"

namespace engine {
class PriceButton;
}

namespace game {

// Shows a price on a button: "Free" if it is empty, red if the player can't pay it. Only its first currency is shown.
// If its amount is 0, the player has not chosen anything yet, and the button looks as after showNoPrice.
//
//     showPrice(button, {{REWARD_TYPE::GOLD, cost}});
void showPrice(const Ref<PriceButton>& button, const Price& price);
// Fades a button that has nothing to do yet, and removes its price. It can still be pressed, and then tells what is
// missing.
void showNoPrice(const Ref<PriceButton>& button);

} // namespace game
