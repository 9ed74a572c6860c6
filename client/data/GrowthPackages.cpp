/*
 * Maps a player level to the payout step of a growth package, and that step to an amount of
 * crystals. The two functions work as a pair: the second matches levels exactly, so it needs the
 * result of the first. For PACKAGE_GROWTH, level 17 becomes 15, which gives 600.
 */
#include "client/data/GrowthPackages.h"

namespace game {

using enum PRODUCT_TYPE;

int GetConvertAchieveLevel(int level, PRODUCT_TYPE type) {
    // Without this cap, level 35 would give step 35, for which this package has no entry below.
    if (type == PACKAGE_GROWTH && level >= 21) return 20;
    if (type == PACKAGE_GROWTH2 && level <= 29) return 0;
    if (type == PACKAGE_GROWTH2 && level >= 41) return 40;
    if (type == PACKAGE_GROWTH3 && level <= 42) return 0;
    if (type == PACKAGE_GROWTH3 && level >= 51) return 50;
    if (type == PACKAGE_GROWTH4 && level <= 52) return 0;
    if (type == PACKAGE_GROWTH4 && level >= 61) return 60;
    if (level >= 25 && level <= 29) return 0;
    int reached = 0;
    // The steps must stay in ascending order, because the last one reached wins: 45 gives 43.
    for (int step : {10, 15, 20, 30, 35, 40, 43, 47, 50, 53, 57, 60})
        if (level >= step) reached = step;
    return reached;
}

int GetGrowthPackageRewardAmount(int level, PRODUCT_TYPE type) {
    static constexpr struct {
        PRODUCT_TYPE type;
        int level, crystals;
    } gifts[] = {{PACKAGE_GROWTH, 0, 100},   {PACKAGE_GROWTH, 10, 300},   {PACKAGE_GROWTH, 15, 600},
                 {PACKAGE_GROWTH, 20, 1100}, {PACKAGE_GROWTH2, 0, 100},   {PACKAGE_GROWTH2, 30, 400},
                 {PACKAGE_GROWTH2, 35, 750}, {PACKAGE_GROWTH2, 40, 1250}, {PACKAGE_GROWTH3, 0, 250},
                 {PACKAGE_GROWTH3, 43, 550}, {PACKAGE_GROWTH3, 47, 900},  {PACKAGE_GROWTH3, 50, 900},
                 {PACKAGE_GROWTH4, 0, 400},  {PACKAGE_GROWTH4, 53, 400},  {PACKAGE_GROWTH4, 57, 400},
                 {PACKAGE_GROWTH4, 60, 400}};
    for (auto& gift : gifts)
        if (gift.type == type && gift.level == level) return gift.crystals;
    return 0;
}

} // namespace game
