#pragma once

#include "client/data/Enumerations.h"

namespace game {

// Returns what the player receives at the moment when he buys a product, so that the shop can check whether he has room
// for it: a currency or HERO. NONE for products that come by mail or need no room.
REWARD_TYPE givenAtOnce(PRODUCT_TYPE product);

} // namespace game
