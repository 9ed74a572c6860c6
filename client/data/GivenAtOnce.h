#pragma once

#include "client/data/Enumerations.h"

namespace game {

// Returns what the player gets at once when he buys the product, for example HERO. The shop then checks that he has
// room for it. NONE: the shop has nothing to check.
REWARD_TYPE givenAtOnce(PRODUCT_TYPE product);

} // namespace game
