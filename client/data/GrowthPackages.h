#pragma once

#include "client/data/Enumerations.h"

namespace game {

// Packages that pay crystals with the player's level.

int GetConvertAchieveLevel(int level, PRODUCT_TYPE type); // the level whose gift has been reached; 0: the purchase
// All crystals that the package has paid by then.
int GetGrowthPackageRewardAmount(int level, PRODUCT_TYPE type);

} // namespace game
