#pragma once

#include "client/Hook.h"

namespace game {

// Called when the server has accepted BuyShopItem. The request itself does not return whether it was accepted.
inline Hook<void()> storeHasSold;

} // namespace game
