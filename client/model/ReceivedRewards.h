#pragma once

#include <initializer_list>
#include <vector>

#include "client/records/RewardInfo.h"

namespace game {

class BaseInformation;
struct RewardInformation;

// A reward that has arrived, named as in tables.
struct ReceivedReward : RewardInfo {
    Shared<BaseInformation> thing; // the hero, item, rune or whetstone itself; null for all others
    bool byRune = false; // a hero's rune has brought it, or has made it better
};

// Everything that an answer gives, in the order of reward boxes. Experience of heroes is left out: the result of the battle
// gives it.
std::vector<ReceivedReward> rewardsIn(const RewardInformation& answer);

// Puts some kinds first, in this order. The others stay as they are behind them.
void putFirst(std::vector<ReceivedReward>& rewards, std::initializer_list<REWARD_TYPE> kinds);

} // namespace game
