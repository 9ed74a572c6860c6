#pragma once

#include <vector>

#include "client/Game.h"
#include "engine/core/Class.h"

namespace game {

struct SMonsterInfo;
struct WorldDungeonRewardData;

// The bosses of a guild raid grow each time that the guild has cleared it. The raid's screens and the battle use these
// rules, so that gauges and fight agree.

// Returns the entry itself when there was no clear, else a copy with stats of its own.
Shared<SMonsterInfo> GetModifyBossInfo(const Shared<SMonsterInfo>& priInfo, int raidClearCount);

// Those whose wounds the raid keeps: the boss of the zone, then its elites in the order of their records, at most four.
std::vector<Shared<SMonsterInfo>> GetZoneLeaders(const WorldDungeonRewardData& stage, int zone, int raidClearCount);

std::vector<Shared<SMonsterInfo>> GetZoneBoss(const WorldDungeonRewardData& rewardData, int raidClearCount);
int GetAllBossHP(const WorldDungeonRewardData& currentData, int raidClearCount);
int GetAllEliteHP(const WorldDungeonRewardData& currentData);
int GetAllZoneHP(const WorldDungeonRewardData& currentData, int raidClearCount);

} // namespace game
