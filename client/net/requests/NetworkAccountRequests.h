#pragma once

#include "client/model/requests/AccountRequests.h"
#include "client/net/UserDataManagerNetwork.h"

namespace game {

class NetworkAccountRequests : public virtual UserDataManagerNetwork, public AccountRequests {
public:
    AccountRequests& account() override { return *this; }
#define REQUEST(...) __VA_ARGS__ override
#include "client/model/requests/AccountRequests.inc"
#undef REQUEST
};

} // namespace game
