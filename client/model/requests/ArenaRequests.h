#pragma once

#include "client/model/Request.h"
#include "client/model/UserDataManager.h"

namespace game {

struct ArenaInfomation;
struct ArenaOpponentInformation;
struct ArenaResultInfomation;
class CharacterInformation;
struct HallOfHonorInformation;
class Party;
struct RewardInformation;
struct UserPlayData;
struct WorldBossInfo;
struct WorldBossRankInfo;

// Requests about the arena and the world boss. Call them through UserDataManager::arena().
class ArenaRequests {
public:
#define REQUEST(...) virtual __VA_ARGS__ = 0
#include "client/model/requests/ArenaRequests.inc"
#undef REQUEST
};

} // namespace game
