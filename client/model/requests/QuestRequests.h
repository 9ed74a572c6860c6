#pragma once

#include "client/model/Request.h"
#include "client/model/UserDataManager.h"

namespace game {

struct RewardInformation;

// Quests, attendance and events: UserDataManager::quests().
class QuestRequests {
public:
#define REQUEST(...) virtual __VA_ARGS__ = 0
#include "client/model/requests/QuestRequests.inc"
#undef REQUEST
};

} // namespace game
