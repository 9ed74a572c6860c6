#pragma once

#include "client/emulation/UserDataManagerStandalone.h"
#include "client/model/requests/ShopRequests.h"

namespace game {

class EmulatedShopRequests : public virtual UserDataManagerStandalone, public ShopRequests {
public:
    ShopRequests& shop() override { return *this; }
#define REQUEST(...) __VA_ARGS__ override
#include "client/model/requests/ShopRequests.inc"
#undef REQUEST
};

} // namespace game
