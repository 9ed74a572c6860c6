#pragma once

#include "client/data/Enumerations.h"

namespace game {

// Growth packages pay crystals at their purchase, and again when the player reaches certain levels.

// Returns the player level at which the growth package has last paid crystals. 0: it has paid only at the purchase.
int GetConvertAchieveLevel(int level, PRODUCT_TYPE type);
// Returns how many crystals the growth package has paid so far. `level` is a result of GetConvertAchieveLevel.
int GetGrowthPackageRewardAmount(int level, PRODUCT_TYPE type);

} // namespace game
