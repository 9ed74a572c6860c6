#pragma once

#include <string>

namespace game {

// Shows the player why a request is refused, and returns true. `why` is a text or its key; if it is empty, nothing is
// wrong, and the function only returns false. If several requests are refused at once, the player sees one message.
//
//     if (isRefused(whyNotCarry(*this, REWARD_TYPE::GOLD, price))) co_return;
bool isRefused(const std::string& why);

} // namespace game
