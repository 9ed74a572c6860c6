#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Class.h"

namespace game {

struct SMonsterInfo;
struct WorldDungeonRewardData;

// The boss of a guild raid gains attack, health and skill levels each time that the guild has won the raid. The raid's
// screens and the battle use the same functions, so that they show the same health.

// Returns the boss with the stats that it has after this number of won raids. `priInfo` is not changed.
Shared<SMonsterInfo> GetModifyBossInfo(const Shared<SMonsterInfo>& priInfo, int raidClearCount);

// Returns the boss of a zone, followed by up to four elites, or an empty list if the zone has no boss.
std::vector<Shared<SMonsterInfo>> GetZoneLeaders(const WorldDungeonRewardData& stage, int zone, int raidClearCount);

std::vector<Shared<SMonsterInfo>> GetZoneBoss(const WorldDungeonRewardData& rewardData, int raidClearCount);
int GetAllBossHP(const WorldDungeonRewardData& currentData, int raidClearCount);
int GetAllEliteHP(const WorldDungeonRewardData& currentData);
int GetAllZoneHP(const WorldDungeonRewardData& currentData, int raidClearCount);

} // namespace game
