#pragma once

#include "client/emulation/UserDataManagerStandalone.h"
#include "client/model/requests/GuildRequests.h"

namespace game {

class EmulatedGuildRequests : public virtual UserDataManagerStandalone, public GuildRequests {
public:
    GuildRequests& guild() override { return *this; }
#define REQUEST(...) __VA_ARGS__ override
#include "client/model/requests/GuildRequests.inc"
#undef REQUEST
};

} // namespace game
