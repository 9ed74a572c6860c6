#pragma once

#include "client/model/Request.h"
#include "client/model/UserDataManager.h"

namespace game {

struct RewardInformation;

// Requests about quests, attendance and events. Call them through UserDataManager::quests().
class QuestRequests {
public:
#define REQUEST(...) virtual __VA_ARGS__ = 0
#include "client/model/requests/QuestRequests.inc"
#undef REQUEST
};

} // namespace game
