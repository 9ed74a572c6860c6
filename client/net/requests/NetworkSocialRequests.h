#pragma once

#include "client/model/requests/SocialRequests.h"
#include "client/net/UserDataManagerNetwork.h"

namespace game {

class NetworkSocialRequests : public virtual UserDataManagerNetwork, public SocialRequests {
public:
    SocialRequests& social() override { return *this; }
#define REQUEST(...) __VA_ARGS__ override
#include "client/model/requests/SocialRequests.inc"
#undef REQUEST
};

} // namespace game
