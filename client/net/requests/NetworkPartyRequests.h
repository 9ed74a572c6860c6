#pragma once

#include "client/model/requests/PartyRequests.h"
#include "client/net/UserDataManagerNetwork.h"

namespace game {

class NetworkPartyRequests : public virtual UserDataManagerNetwork, public PartyRequests {
public:
    PartyRequests& parties() override { return *this; }
#define REQUEST(...) __VA_ARGS__ override
#include "client/model/requests/PartyRequests.inc"
#undef REQUEST
};

} // namespace game
