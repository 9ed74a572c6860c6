#pragma once

#include "client/model/requests/HeroRequests.h"
#include "client/net/UserDataManagerNetwork.h"

namespace game {

class NetworkHeroRequests : public virtual UserDataManagerNetwork, public HeroRequests {
public:
    HeroRequests& heroes() override { return *this; }
#define REQUEST(...) __VA_ARGS__ override
#include "client/model/requests/HeroRequests.inc"
#undef REQUEST
};

} // namespace game
