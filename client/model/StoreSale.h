#pragma once

#include "client/Hook.h"

namespace game {

// Told when BuyShopItem has been accepted, before the goods arrive. The request itself returns nothing.
inline Hook<void()> storeHasSold;

} // namespace game
