#pragma once

#include "client/model/requests/ItemRequests.h"
#include "client/net/UserDataManagerNetwork.h"

namespace game {

class NetworkItemRequests : public virtual UserDataManagerNetwork, public ItemRequests {
public:
    ItemRequests& items() override { return *this; }
#define REQUEST(...) __VA_ARGS__ override
#include "client/model/requests/ItemRequests.inc"
#undef REQUEST
};

} // namespace game
