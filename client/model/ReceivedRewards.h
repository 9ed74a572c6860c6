#pragma once

#include <initializer_list>
#include <vector>

#include "client/records/RewardInfo.h"

namespace game {

class BaseInformation;
struct RewardInformation;

// Something that the player has received. RewardInfo describes it as in tables.
struct ReceivedReward : RewardInfo {
    Shared<BaseInformation> thing; // the hero, item, rune or whetstone itself; null for all others
    bool byRune = false; // a rune of a hero has added it, or has made it better
};

// Returns everything that an answer gives, in the order in which screens show it. Experience of heroes is left out,
// since the result of the battle adds it.
std::vector<ReceivedReward> rewardsIn(const RewardInformation& answer);

// Moves rewards of these kinds to the front, in this order. All others keep their order behind them.
void putFirst(std::vector<ReceivedReward>& rewards, std::initializer_list<REWARD_TYPE> kinds);

} // namespace game
