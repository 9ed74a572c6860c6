#pragma once

#include <string>

namespace game {

// Tells the player why nothing has happened, a key or a text; once for requests that are refused together. False and silent
// for an empty text: nothing is in the way.
//
//     if (isRefused(whyNotCarry(*this, REWARD_TYPE::GOLD, price))) co_return;
bool isRefused(const std::string& why);

} // namespace game
