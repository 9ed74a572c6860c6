#pragma once

#include "client/data/Enumerations.h"

namespace game {

// What the player has right after he has bought a product, so that he needs room for it: a currency, or HERO. NONE for all
// that comes by mail or changes something else.
REWARD_TYPE givenAtOnce(PRODUCT_TYPE product);

} // namespace game
