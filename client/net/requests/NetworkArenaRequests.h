#pragma once

#include "client/model/requests/ArenaRequests.h"
#include "client/net/UserDataManagerNetwork.h"

namespace game {

class NetworkArenaRequests : public virtual UserDataManagerNetwork, public ArenaRequests {
public:
    ArenaRequests& arena() override { return *this; }
#define REQUEST(...) __VA_ARGS__ override
#include "client/model/requests/ArenaRequests.inc"
#undef REQUEST
};

} // namespace game
