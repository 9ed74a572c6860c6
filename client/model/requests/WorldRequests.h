#pragma once

#include "client/model/Request.h"
#include "client/model/UserDataManager.h"

namespace game {

class CharacterInformationScenario;
struct CulvertInfo;
struct DungeonFinishInfo;
struct DungeonRankInfo;
class Party;
struct TowerHistoryInfo;
struct TowerInfo;
struct TowerMyInfo;
struct TowerRankInfo;
struct UserPlayData;

// Requests about stages, dungeons and towers. Call them through UserDataManager::world().
class WorldRequests {
public:
#define REQUEST(...) virtual __VA_ARGS__ = 0
#include "client/model/requests/WorldRequests.inc"
#undef REQUEST
};

} // namespace game
