#pragma once

#include "client/Hook.h"

namespace game {

// Called when the server has accepted BuyShopItem, and before the goods arrive. The request itself returns nothing.
inline Hook<void()> storeHasSold;

} // namespace game
