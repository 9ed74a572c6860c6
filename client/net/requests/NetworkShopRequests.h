#pragma once

#include "client/model/requests/ShopRequests.h"
#include "client/net/UserDataManagerNetwork.h"

namespace game {

class NetworkShopRequests : public virtual UserDataManagerNetwork, public ShopRequests {
public:
    ShopRequests& shop() override { return *this; }
#define REQUEST(...) __VA_ARGS__ override
#include "client/model/requests/ShopRequests.inc"
#undef REQUEST
};

} // namespace game
