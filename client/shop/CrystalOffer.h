#pragma once

#include <functional>
#include <string>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

// Asks a player who can't pay whether he wants to buy crystals. If he does, calls `leave`, which has to close the
// present screen, and opens the shop's page with crystals. If he can't open that page now, only shows `notice`.
Task<> offerCrystals(std::string question, std::function<void()> leave = {}, std::string notice = "Text_NotEnoughCash");

} // namespace game
