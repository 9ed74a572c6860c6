#pragma once

#include "client/model/requests/WorldRequests.h"
#include "client/net/UserDataManagerNetwork.h"

namespace game {

class NetworkWorldRequests : public virtual UserDataManagerNetwork, public WorldRequests {
public:
    WorldRequests& world() override { return *this; }
#define REQUEST(...) __VA_ARGS__ override
#include "client/model/requests/WorldRequests.inc"
#undef REQUEST
};

} // namespace game
