#pragma once

#include "client/model/requests/GuildRequests.h"
#include "client/net/UserDataManagerNetwork.h"

namespace game {

class NetworkGuildRequests : public virtual UserDataManagerNetwork, public GuildRequests {
public:
    GuildRequests& guild() override { return *this; }
#define REQUEST(...) __VA_ARGS__ override
#include "client/model/requests/GuildRequests.inc"
#undef REQUEST
};

} // namespace game
