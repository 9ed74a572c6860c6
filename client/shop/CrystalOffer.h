#pragma once

#include <functional>
#include <string>

#include "client/Game.h"
#include "engine/core/Task.h"

namespace game {

// Asks a player who can't pay whether he wants to visit the shop for crystals. `leave` closes the screen that he leaves for
// it. While that shop is closed to him, he only gets the notice.
Task<> offerCrystals(std::string question, std::function<void()> leave = {}, std::string notice = "Text_NotEnoughCash");

} // namespace game
