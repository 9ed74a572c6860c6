#pragma once

#include "client/model/Request.h"
#include "client/model/UserDataManager.h"

namespace game {

struct NoticeInformation;

// Requests about the login, the player's name, settings, logs and cheats. Call them through UserDataManager::account().
class AccountRequests {
public:
#define REQUEST(...) virtual __VA_ARGS__ = 0
#include "client/model/requests/AccountRequests.inc"
#undef REQUEST
};

} // namespace game
