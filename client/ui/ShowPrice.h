#pragma once

#include "client/Game.h"
#include "client/model/Money.h"

namespace engine {
class PriceButton;
}

namespace game {

// "Free" for an empty price; red if the player can't pay it. A button shows one currency, the first. An amount of 0 is that
// of a choice which has not been made yet.
//
//     showPrice(button, {{REWARD_TYPE::GOLD, cost}});
void showPrice(const Ref<PriceButton>& button, const Price& price);
// For a button that has nothing to do yet: faded and without a price. A touch still tells why.
void showNoPrice(const Ref<PriceButton>& button);

} // namespace game
