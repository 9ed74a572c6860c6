#pragma once

#include "client/model/Request.h"
#include "client/model/UserDataManager.h"

namespace game {

class RuneInformation;

// Requests about items, runes, gems and grinders. Call them through UserDataManager::items().
class ItemRequests {
public:
#define REQUEST(...) virtual __VA_ARGS__ = 0
#include "client/model/requests/ItemRequests.inc"
#undef REQUEST
};

} // namespace game
