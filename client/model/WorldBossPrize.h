#pragma once

#include <vector>

#include "client/Game.h"

namespace game {

struct RewardInfo;
class UserDataManager;

// Returns the rewards for a rank against the world boss. The table lists the best ranks one by one; for all others,
// `percent` counts: the rank as a percentage of the number of players.
std::vector<RewardInfo> worldBossPrize(int64_t rank, double percent);
std::vector<RewardInfo> worldBossPromise(const UserDataManager& player); // the minimum that every participant gets

} // namespace game
