#pragma once

#include <vector>

#include "client/Game.h"

namespace game {

struct RewardInfo;
class UserDataManager;

// What a place earns when the scores against the world boss are counted. The percentage tells the place among all players.
std::vector<RewardInfo> worldBossPrize(int64_t rank, double percent);
std::vector<RewardInfo> worldBossPromise(const UserDataManager& player); // at least: others may still overtake him

} // namespace game
