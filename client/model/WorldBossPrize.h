#pragma once

#include <vector>

#include "client/Game.h"

namespace game {

struct RewardInfo;
class UserDataManager;

// Returns the rewards for a rank against the world boss. The table names the best ranks, then percentages of players.
std::vector<RewardInfo> worldBossPrize(int64_t rank, double percent);
std::vector<RewardInfo> worldBossPromise(const UserDataManager& player); // those of the last rank: he gets no less

} // namespace game
