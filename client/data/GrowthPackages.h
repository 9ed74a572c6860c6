#pragma once

#include "client/data/Enumerations.h"

namespace game {

// Growth packages pay crystals at their purchase, and again when the player reaches certain levels.

// Returns the last of these levels that the player has reached; 0 if only the purchase has paid so far.
int GetConvertAchieveLevel(int level, PRODUCT_TYPE type);
// Returns how many crystals the package has paid in total by `level`, which is one of these levels or 0.
int GetGrowthPackageRewardAmount(int level, PRODUCT_TYPE type);

} // namespace game
