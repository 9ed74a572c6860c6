#pragma once

#include <initializer_list>
#include <vector>

#include "client/records/RewardInfo.h"

namespace game {

class BaseInformation;
struct RewardInformation;

struct ReceivedReward : RewardInfo {
    Shared<BaseInformation> thing; // the new hero, item, rune or grinder; null for other rewards
    bool byRune = false; // a rune that a hero wears has added or improved this reward
};

// Returns everything that an answer gives, in the order in which screens show it. The heroes' experience is left out,
// since the result of a battle shows it beside each hero.
std::vector<ReceivedReward> rewardsIn(const RewardInformation& answer);

// Moves rewards of these kinds to the front, in this order. All others keep their order behind them.
void putFirst(std::vector<ReceivedReward>& rewards, std::initializer_list<REWARD_TYPE> kinds);

} // namespace game
