#pragma once

#include <string>
#include <vector>

#include "client/data/Enumerations.h"

namespace game {

struct RewardInfo;
class UserDataManagerStandalone;

// What the player has paid for arrives by mail, and some packages pay bit by bit.

void sendMail(UserDataManagerStandalone& player, std::string title, std::vector<RewardInfo> rewards);

int grownCrystals(PRODUCT_TYPE package, int level); // all that a growth package has paid at this level
// What the table promises for the player's present level beside the crystals that each level brings.
void sendLevelGift(UserDataManagerStandalone& player);
void sendGrowthGifts(UserDataManagerStandalone& player, int before); // after the player has left this level
// Those of today, and of the days before on which the player was away.
void sendAttendanceGifts(UserDataManagerStandalone& player);

// What a monthly package brings each day.
struct DailyBonus {
    PRODUCT_TYPE type;
    int days;
    REWARD_TYPE kind;
    int amount;
};
const DailyBonus* dailyBonusOf(PRODUCT_TYPE type); // null: it is no such package
// The player fetches the bonus of today himself. Those that he has missed come by mail, also after the last day.
void sendMissedBonuses(UserDataManagerStandalone& player);

} // namespace game
