#pragma once

#include "client/data/Enumerations.h"

namespace game {

// Returns HERO or the currency that the product contains, or NONE for other products. The shop uses this to check
// whether the player has room for it.
REWARD_TYPE givenAtOnce(PRODUCT_TYPE product);

} // namespace game
