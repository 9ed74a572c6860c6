#pragma once

#include <string>
#include <vector>

#include "client/data/Enumerations.h"

namespace game {

struct RewardInfo;
class UserDataManagerStandalone;

// Purchases that arrive by mail, and packages that bring a part of their contents each day or at certain levels.

void sendMail(UserDataManagerStandalone& player, std::string title, std::vector<RewardInfo> rewards);

int grownCrystals(PRODUCT_TYPE package, int level); // all crystals that a growth package pays up to this level
// Sends the gift for the player's present level, if the table of levels has one.
void sendLevelGift(UserDataManagerStandalone& player);
// Sends the crystals that the player's growth packages pay for the levels above `before`.
void sendGrowthGifts(UserDataManagerStandalone& player, int before);
// Sends the gifts of attendance packages for today, and for earlier days on which the player did not come.
void sendAttendanceGifts(UserDataManagerStandalone& player);

// A package that brings the same reward every day.
struct DailyBonus {
    PRODUCT_TYPE type;
    int days;
    REWARD_TYPE kind;
    int amount;
};
const DailyBonus* dailyBonusOf(PRODUCT_TYPE type); // null: the product has no daily reward
// Sends the bonuses of past days that the player has not collected, also after the last day of the package. He collects
// today's bonus himself.
void sendMissedBonuses(UserDataManagerStandalone& player);

} // namespace game
