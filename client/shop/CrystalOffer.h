#pragma once

#include <functional>
#include <string>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

// Asks a player who can't pay whether he wants to buy crystals. If so, calls `leave`, which closes the screen where he
// is, and opens the shop's page with crystals. While that page is closed to him, he only reads the notice.
Task<> offerCrystals(std::string question, std::function<void()> leave = {}, std::string notice = "Text_NotEnoughCash");

} // namespace game
