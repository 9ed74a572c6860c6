#pragma once

#include "client/model/Request.h"
#include "client/model/UserDataManager.h"

namespace game {

struct NoticeInformation;

// Login, name, settings, logs and cheats: UserDataManager::account().
class AccountRequests {
public:
#define REQUEST(...) virtual __VA_ARGS__ = 0
#include "client/model/requests/AccountRequests.inc"
#undef REQUEST
};

} // namespace game
